#include "rules/Offers.h"

#include <google/protobuf/util/time_util.h>

#include "core/Text.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

using google::protobuf::Duration;
using google::protobuf::Timestamp;
using google::protobuf::util::TimeUtil;
using std::chrono::seconds;

Duration DurationOf(const ProductData& row, const std::string& cell) {
    Duration duration;
    if (!cell.empty() && !TimeUtil::FromString(cell, &duration))
        throw std::runtime_error(Format("Products: {0} wants a duration like 86400s", row.ProductId));
    return duration;
}

// Sets all three times, because clients ignore products without them.
void SetTimes(const ProductData& row, Commons::Product& offer) {
    const auto set = [&row](const std::string& cell, const char* fallback, Timestamp* time) {
        if (!TimeUtil::FromString(cell.empty() ? fallback : cell, time))
            throw std::runtime_error(
                Format("Products: {0} wants times like 2030-01-31T12:00:00Z", row.ProductId));
    };
    set(row.StartTime, "2000-01-01T00:00:00Z", offer.mutable_start_time());
    set(row.EndTime, "9999-12-31T23:59:59.999999900Z", offer.mutable_end_time());
    *offer.mutable_restock_duration() = DurationOf(row, row.RestockDuration);
}

// Some restocked products are sold only for a short time. Sets the current period, or the next one if the
// current one is over.
void SetSale(Moment lastRestock, Moment nextRestock, seconds duration, Moment now, Commons::Product& offer) {
    const Moment start = now < lastRestock + duration ? lastRestock : nextRestock;
    const Moment end = std::min(start + duration, MomentOf(offer.end_time()));
    *offer.mutable_start_time() = TimestampOf(start);
    *offer.mutable_end_time() = TimestampOf(end);
}

// Products are restocked at fixed intervals, counted from the start of the sale.
void SetStock(const Account& account, const ProductData& row, Commons::Product& offer) {
    const seconds interval(offer.restock_duration().seconds());
    const seconds saleDuration(DurationOf(row, row.SaleDuration).seconds());
    Moment lastRestock, nextRestock = Moment::max();
    if (interval.count() > 0) {
        const Moment start = MomentOf(offer.start_time());
        lastRestock = start + (account.Now - start) / interval * interval;
        nextRestock = lastRestock + interval;
        *offer.mutable_expiration() = TimestampOf(nextRestock);
        if (saleDuration.count() > 0) SetSale(lastRestock, nextRestock, saleDuration, account.Now, offer);
    }
    if (offer.buy_limit_count() < 0) return;
    const auto bought = account.Store.Run(
        "SELECT COUNT(*) FROM purchase WHERE owner = ? AND product = ? AND date >= ? AND date < ?",
        account.Id(), offer.product_id(), lastRestock.time_since_epoch().count(),
        nextRestock.time_since_epoch().count());
    offer.set_buy_limit_count(std::max(offer.buy_limit_count() - int(bought.Int(0)), 0));
}

}  // namespace

Commons::Product OfferOf(const Account& account, const ProductData& row) {
    Commons::Product offer;
    offer.set_product_id(row.ProductId);
    offer.set_product_store(Format("{0}", row.ProductStore));
    offer.set_store_product_type(Format("{0}", row.StoreProductType));
    offer.set_name_key(row.NameKey);
    offer.set_currency_type(Format("{0}", row.CurrencyType));
    offer.set_price(row.Price);
    offer.set_original_price(row.OriginalPrice);
    offer.set_sales_percent(row.SalesPercent);
    offer.set_bonus_percent(row.BonusPercent);
    offer.set_icon_path(row.IconPath);
    offer.set_desc_key(row.DescKey);
    offer.mutable_reward_ids()->Assign(row.RewardIds.begin(), row.RewardIds.end());
    offer.set_label(Format("{0}", row.Label));
    offer.set_display_type(Format("{0}", row.DisplayType));
    offer.set_display_order(row.DisplayOrder);
    offer.set_recommended_order(row.RecommendedOrder);
    offer.set_buy_limit_count(row.BuyLimitCount);
    SetTimes(row, offer);
    SetStock(account, row, offer);
    return offer;
}

void RecordPurchase(Account& account, const Commons::Product& offer) {
    const auto reject = [](const char* why) { throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, why); };
    if (account.Now < MomentOf(offer.start_time()) || account.Now > MomentOf(offer.end_time()))
        reject("the product isn't on sale now");
    if (offer.buy_limit_count() == 0) reject("the player has reached the purchase limit");
    if (offer.display_type() == "TodayOfferAdFree")
        reject("the product needs an advertisement, and there are none");
    const std::string& pass = account.State.battlepass().type();
    if (offer.display_type() == "TodayOfferVIPFree" && pass != "VIP" && pass != "VVIP")
        reject("the product needs a paid battle pass");
    if (offer.buy_limit_count() > 0)
        account.Store.Run("INSERT INTO purchase VALUES (?, ?, ?)", account.Id(), offer.product_id(),
            account.Now.time_since_epoch().count());
}

}  // namespace Orvanta::Backend
