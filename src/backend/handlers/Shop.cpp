/*
 * Serves the shop: the catalog of products, the layout that sorts them into categories, and the
 * purchase itself. The catalog and the purchase both build a player's offer with OfferOf from the
 * same product table, while the layout is the same for all players and refers to products only by
 * id. A purchase changes the account first and judges the result afterwards, so it relies on a
 * Refusal to undo everything.
 */
#include "calls/Shop.h"

#include <google/protobuf/util/message_differencer.h>

#include "core/Text.h"
#include "rules/Offers.h"
#include "rules/Payment.h"
#include "rules/Rewards.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

void GetCatalog(
    Account& account, const Frontend::GetCatalogRequest&, Frontend::GetCatalogResponse& response) {
    for (const auto& [id, row] : DataManager::Products) *response.add_products() = OfferOf(account, row);
}
const CallHandler getCatalog(Calls::Shop::GetCatalog, GetCatalog);

// Sorts a copy, lowest priority value first. Rows with equal values keep their order from the
// table, so the layout doesn't vary between calls.
template <class Row>
std::vector<Row> SortedByPriority(std::vector<Row> rows) {
    std::ranges::stable_sort(rows, {}, &Row::Priority);
    return rows;
}

// Returns the categories that the shop shows, each with its products.
void GetLayout(Account&, const Frontend::GetLayoutRequest&, Frontend::GetLayoutResponse& response) {
    std::vector<ShopCategoryOrderData> visibleCategories;
    for (const auto& [name, category] : DataManager::ShopCategoryOrderData)
        if (category.Expose) visibleCategories.push_back(category);
    // Sorted once for all categories: the loop below only filters this list, so the products
    // within each category stay in order.
    const std::vector<ShopLayoutData> products = SortedByPriority(*DataManager::ShopLayoutData);

    Frontend::Layout& layout = *response.mutable_layout();
    for (const ShopCategoryOrderData& category : SortedByPriority(visibleCategories)) {
        Frontend::LayoutComponents& section = *layout.add_components();
        section.set_category(category.Category);
        for (const ShopLayoutData& product : products) {
            if (product.Category != category.Category) continue;
            Frontend::LayoutComponent& productEntry = *section.add_components();
            productEntry.set_productid(product.ProductId);
            productEntry.set_priority(std::to_string(product.Priority));
        }
    }
}
const CallHandler getLayout(Calls::Shop::GetLayout, GetLayout);

// Sells a product to the player. If the player has no use for it, for example for a skin that they already
// own, throws a Refusal, which also undoes the payment.
void Purchase(
    Account& account, const Frontend::PurchaseRequest& request, Frontend::PurchaseResponse& response) {
    const ProductData* row = DataManager::Products.Find(request.productid());
    if (!row)
        throw Refusal(grpc::StatusCode::NOT_FOUND, Format("there is no product '{0}'", request.productid()));
    const Commons::Product offer = OfferOf(account, *row);
    RequireAvailable(account, offer);
    RecordPurchase(account, offer);
    Pay(account.State, row->CurrencyType, row->Price);

    // Copied after the payment. Otherwise the price alone would make the states differ, and a
    // product that gives nothing would seem useful.
    const Commons::UserState previousState = account.State;
    bool hasUselessReward = false;
    for (const std::string& reward : row->RewardIds) {
        // Must come before Grant, which changes the state that this check reads. One useless
        // reward is enough to refuse the whole product, even if the others are useful.
        hasUselessReward |= IsReplaced(account.State, reward);
        Grant(account.State, reward, *response.mutable_rewardclaims());
    }
    // Catches rewards that leave the state as it was, and also a product without any rewards.
    const bool isUnchanged = google::protobuf::util::MessageDifferencer::Equals(previousState, account.State);
    if (hasUselessReward || isUnchanged)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has no use for this product");
}
const CallHandler purchase(Calls::Shop::Purchase, Purchase);

}  // namespace
}  // namespace Orvanta::Backend
