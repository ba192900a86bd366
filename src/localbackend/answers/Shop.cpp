/*
 * Turns the tables of the shop into two answers that don't depend on the account. The catalogue
 * describes the products, and the layout tells under which category they stand and in what order;
 * the product id ties the two together. Both are built from the tables at each request.
 */
#include "calls/Shop.h"

#include <google/protobuf/util/time_util.h>

#include "core/Text.h"
#include "data/shop/ProductData.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

using google::protobuf::util::TimeUtil;

// The client refuses a catalogue in which one of these isn't set.
void SetTimes(const ProductData& row, Commons::Product& product) {
    // An empty cell takes the other value, so a row without times begins in 2000, ends in 9999 and
    // has a restock duration of zero.
    const auto orElse = [](const std::string& cell, const char* other) {
        return cell.empty() ? other : cell;
    };
    // The first text that can't be read ends the chain, and the times after it stay unset. That
    // does no harm, as the exception below then gives up the whole catalogue: a single bad cell in
    // one row is enough.
    const bool areTimes =
        TimeUtil::FromString(orElse(row.StartTime, "2000-01-01T00:00:00Z"), product.mutable_start_time()) &&
        TimeUtil::FromString(orElse(row.EndTime, "9999-12-31T00:00:00Z"), product.mutable_end_time()) &&
        TimeUtil::FromString(orElse(row.RestockDuration, "0s"), product.mutable_restock_duration());
    if (!areTimes)
        throw std::runtime_error(
            Format("Products: {0} wants times like 2030-01-31T12:00:00Z, and a duration like 86400s",
                row.ProductId));
}

// The kinds of store, product, currency, label and display go out as text made by Format, not as
// numbers.
void GetCatalog(Account&, const Frontend::GetCatalogRequest&, Frontend::GetCatalogResponse& response) {
    for (const auto& [id, row] : DataManager::Products) {
        Commons::Product& product = *response.add_products();
        product.set_product_id(id);
        product.set_product_store(Format("{0}", row.ProductStore));
        product.set_store_product_type(Format("{0}", row.StoreProductType));
        product.set_name_key(row.NameKey);
        product.set_currency_type(Format("{0}", row.CurrencyType));
        product.set_price(row.Price);
        product.set_original_price(row.OriginalPrice);
        product.set_sales_percent(row.SalesPercent);
        product.set_bonus_percent(row.BonusPercent);
        product.set_icon_path(row.IconPath);
        product.set_desc_key(row.DescKey);
        product.mutable_reward_ids()->Assign(row.RewardIds.begin(), row.RewardIds.end());
        product.set_label(Format("{0}", row.Label));
        product.set_display_type(Format("{0}", row.DisplayType));
        product.set_display_order(row.DisplayOrder);
        product.set_recommended_order(row.RecommendedOrder);
        product.set_buy_limit_count(row.BuyLimitCount);
        SetTimes(row, product);
    }
}
const Answer getCatalog(Calls::Shop::GetCatalog, GetCatalog);

void GetLayout(Account&, const Frontend::GetLayoutRequest&, Frontend::GetLayoutResponse& response) {
    // The rows come by value, so a copy is sorted and the table keeps its order. The lowest
    // priority comes first, and rows with equal priority stay as the table had them.
    const auto inOrder = [](auto rows) {
        std::ranges::stable_sort(rows, {}, [](const auto& row) { return row.Priority; });
        return rows;
    };
    std::vector<ShopCategoryOrderData> categories;
    for (const auto& [name, row] : DataManager::ShopCategoryOrderData)
        if (row.Expose) categories.push_back(row);
    // Sorted once for all categories. Each category below picks its own rows out of this list, and
    // they are then already in order.
    const std::vector<ShopLayoutData> products = inOrder(std::vector(*DataManager::ShopLayoutData));

    Frontend::Layout& layout = *response.mutable_layout();
    // A category that is exposed is sent even if no product belongs to it. A product whose
    // category isn't exposed gets no place here, though the catalogue still has it.
    for (const ShopCategoryOrderData& row : inOrder(categories)) {
        Frontend::LayoutComponents& category = *layout.add_components();
        category.set_category(row.Category);
        for (const ShopLayoutData& product : products) {
            if (product.Category != row.Category) continue;
            Frontend::LayoutComponent& place = *category.add_components();
            place.set_productid(product.ProductId);
            place.set_priority(std::to_string(product.Priority));
        }
    }
}
const Answer getLayout(Calls::Shop::GetLayout, GetLayout);

}  // namespace
}  // namespace Orvanta::Backend
