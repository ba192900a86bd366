/*
 * Fills the two tables behind the shop from the backend's answers. Each method awaits its call,
 * converts the messages into a separate set of records, and only then swaps that set into
 * DataManager. A call that throws therefore leaves the previous table in place, and nobody reads a
 * half-filled one.
 */
#include "calls/Shop.h"

#include <google/protobuf/util/time_util.h>

#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "data/shop/ProductData.h"
#include "events/EventBus.h"
#include "foundations/Lists.h"
#include "foundations/Numbers.h"

namespace Orvanta {

// Converts the name of a constant. Leaves `value` unchanged if there is no such constant.
template <class Enum>
static void ReadEnum(Enum& value, const std::string& name) {
    // In ProductOf, the old value is the default of a new row. So a constant that this version of
    // the game doesn't know leaves that field at its default, and the product stays in the shop.
    value = EnumFromName<Enum>(name).value_or(value);
}

// GetCatalog calls this only for products that have a start time, an end time and a restock
// duration, so these are read here without a check.
static ProductData ProductOf(const Commons::Product& product) {
    ProductData row;
    row.ProductId = product.product_id();
    ReadEnum(row.ProductStore, product.product_store());
    ReadEnum(row.StoreProductType, product.store_product_type());
    row.NameKey = product.name_key();
    ReadEnum(row.CurrencyType, product.currency_type());
    row.Price = product.price();
    row.OriginalPrice = product.original_price();
    row.SalesPercent = product.sales_percent();
    row.BonusPercent = product.bonus_percent();
    row.IconPath = product.icon_path();
    row.DescKey = product.desc_key();
    row.RewardIds = ToList(product.reward_ids());
    ReadEnum(row.Label, product.label());
    ReadEnum(row.DisplayType, product.display_type());
    row.DisplayOrder = product.display_order();
    row.RecommendedOrder = product.recommended_order();
    row.BuyLimitCount = product.buy_limit_count();
    row.TotalLimitCount = product.total_limit_count();
    row.StartDateTime = TimeOf(product.start_time());
    row.EndDateTime = TimeOf(product.end_time());
    // The table has durations as text, such as "86400s".
    row.RestockDuration = google::protobuf::util::TimeUtil::ToString(product.restock_duration());
    // Unlike the other times, the expiration may be missing. An unset protobuf timestamp reads as
    // the start of 1970, which would make the product look long expired.
    row.Expiration = product.has_expiration() ? TimeOf(product.expiration()) : Never;
    return row;
}

// Updates DataManager::Products. Leaves out invalid products, so that the player can buy the others.
Task<> FrontendServiceClient::GetCatalog() {
    const auto call = Call(Calls::Shop::GetCatalog);
    const Frontend::GetCatalogResponse response = co_await call;
    decltype(DataManager::Products)::Records products;
    for (const Commons::Product& product : response.products()) {
        const bool hasTimes =
            product.has_start_time() && product.has_end_time() && product.has_restock_duration();
        // Compares only with the products accepted so far. Of two complete products with the same
        // id, the first one stays.
        const bool isDuplicate = products.Contains(product.product_id());
        if (hasTimes && !isDuplicate)
            products.Add(ProductOf(product));
        else
            ConsoleLog(LogLevel::Error,
                Format("The product '{0}' is left out of the shop: its id occurs twice, or it has no times",
                    product.product_id()));
    }
    DataManager::Products.Replace(std::move(products));
    // Posted after the replacement, because listeners may read the new products at once.
    Post(CatalogEvent{});
}

// Updates DataManager::ShopLayoutData: which products the shop shows in each category.
Task<> FrontendServiceClient::GetLayout() {
    const auto call = Call(Calls::Shop::GetLayout);
    const Frontend::GetLayoutResponse response = co_await call;
    decltype(DataManager::ShopLayoutData)::Records shopLayout;
    // The layout nests two levels: its components are categories, and their components are
    // products. The table is flat, so each product in a category becomes a row that repeats the
    // category.
    for (const Frontend::LayoutComponents& category : response.layout().components())
        for (const Frontend::LayoutComponent& component : category.components()) {
            ShopLayoutData row;
            row.Category = category.category();
            row.ProductId = component.productid();
            row.Priority = GetIntValue(component.priority());  // the message has the number as text
            shopLayout.Add(row);
        }
    DataManager::ShopLayoutData.Replace(std::move(shopLayout));
}

}  // namespace Orvanta
