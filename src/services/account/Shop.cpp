#include "calls/Shop.h"

#include <google/protobuf/util/time_util.h>

#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "data/shop/ProductData.h"
#include "events/EventBus.h"
#include "foundations/Lists.h"
#include "foundations/Numbers.h"

namespace Orvanta {

template <class Choice>
static void Read(const std::string& name, Choice& choice) {
    choice = EnumFromName<Choice>(name).value_or(choice);
}

static ProductData ProductOf(const Commons::Product& product) {
    ProductData row;
    row.ProductId = product.product_id();
    Read(product.product_store(), row.ProductStore);
    Read(product.store_product_type(), row.StoreProductType);
    row.NameKey = product.name_key();
    Read(product.currency_type(), row.CurrencyType);
    row.Price = product.price();
    row.OriginalPrice = product.original_price();
    row.SalesPercent = product.sales_percent();
    row.BonusPercent = product.bonus_percent();
    row.IconPath = product.icon_path();
    row.DescKey = product.desc_key();
    row.RewardIds = ToList(product.reward_ids());
    Read(product.label(), row.Label);
    Read(product.display_type(), row.DisplayType);
    row.DisplayOrder = product.display_order();
    row.RecommendedOrder = product.recommended_order();
    row.BuyLimitCount = product.buy_limit_count();
    row.TotalLimitCount = product.total_limit_count();
    row.StartDateTime = TimeOf(product.start_time());
    row.EndDateTime = TimeOf(product.end_time());
    row.RestockDuration = google::protobuf::util::TimeUtil::ToString(product.restock_duration());
    row.Expiration = product.has_expiration() ? TimeOf(product.expiration()) : Never;
    return row;
}

// Leaves out invalid products, so that the player can buy the others.
Task<> FrontendServiceClient::GetCatalog() {
    const auto asked = Call(Calls::Shop::GetCatalog);
    const Frontend::GetCatalogResponse catalog = co_await asked;
    auto products = std::remove_cvref_t<decltype(*DataManager::Products)>();
    for (const Commons::Product& product : catalog.products()) {
        const bool isWhole =
            product.has_start_time() && product.has_end_time() && product.has_restock_duration();
        if (isWhole && !products.Contains(product.product_id()))
            products.Add(ProductOf(product));
        else
            ConsoleLog(
                LogLevel::Error, Format("The shop's '{0}' is left out: it is there twice, or has no times",
                                     product.product_id()));
    }
    DataManager::Products.Replace(std::move(products));
    Post(CatalogEvent{});
}

Task<> FrontendServiceClient::GetLayout() {
    const auto asked = Call(Calls::Shop::GetLayout);
    const Frontend::GetLayoutResponse answer = co_await asked;
    auto layout = std::remove_cvref_t<decltype(*DataManager::ShopLayoutData)>();
    for (const Frontend::LayoutComponents& category : answer.layout().components())
        for (const Frontend::LayoutComponent& place : category.components()) {
            ShopLayoutData row;
            row.Category = category.category();
            row.ProductId = place.productid();
            row.Priority = GetIntValue(place.priority());
            layout.Add(row);
        }
    DataManager::ShopLayoutData.Replace(std::move(layout));
}

}  // namespace Orvanta
