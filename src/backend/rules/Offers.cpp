#include "rules/Offers.h"

#include <google/protobuf/util/time_util.h>

#include "core/Text.h"
#include "rules/BattlePass.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

using google::protobuf::Duration;
using google::protobuf::Timestamp;
using google::protobuf::util::TimeUtil;
using std::chrono::seconds;

// Returns whether each player can buy the product only a limited number of times.
bool IsLimited(const Commons::Product& offer) {
    return offer.buy_limit_count() >= 0;
}

// Reads a duration from a cell of the row. Returns 0 if the cell is empty.
Duration DurationOf(const ProductData& row, const std::string& cell) {
    Duration duration;
    if (!cell.empty() && !TimeUtil::FromString(cell, &duration))
        throw std::runtime_error(Format("Products: {0} wants a duration like 86400s", row.ProductId));
    return duration;
}

// Sets when the product is sold, and the time between restocks. Uses defaults for empty cells of the table,
// because clients ignore products without these times.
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

// The time between two restocks, in which a player can buy a product up to its limit.
struct RestockPeriod {
    Moment Begin, End;
};
constexpr Moment noEnd = Moment::max();  // the `End` for products that are never restocked

// Products are restocked at fixed intervals, counted from the start of their sale. For products that are
// never restocked, the period is unlimited.
RestockPeriod CurrentPeriod(const Commons::Product& offer, Moment now) {
    const seconds interval(offer.restock_duration().seconds());
    if (interval.count() <= 0) return {.Begin = Moment(), .End = noEnd};
    const Moment start = MomentOf(offer.start_time());
    const Moment begin = start + (now - start) / interval * interval;
    return {.Begin = begin, .End = begin + interval};
}

// Some products are sold only for a short time after each restock. Sets the times of the current sale, or of
// the next one if the current one is over.
void SetSaleTimes(const RestockPeriod& period, seconds duration, Moment now, Commons::Product& offer) {
    const bool isOver = now >= period.Begin + duration;
    const Moment start = isOver ? period.End : period.Begin;
    const Moment end = std::min(start + duration, MomentOf(offer.end_time()));
    *offer.mutable_start_time() = TimestampOf(start);
    *offer.mutable_end_time() = TimestampOf(end);
}

// Subtracts what the player has bought in this period from the offer's limit. The result is how many the
// player can still buy.
void SubtractPurchases(const Account& account, const RestockPeriod& period, Commons::Product& offer) {
    if (!IsLimited(offer)) return;
    const auto purchases = account.Store.Run(
        "SELECT COUNT(*) FROM purchase WHERE owner = ? AND product = ? AND date >= ? AND date < ?",
        account.Id(), offer.product_id(), period.Begin, period.End);
    offer.set_buy_limit_count(std::max(offer.buy_limit_count() - int(purchases.Int(0)), 0));
}

}  // namespace

// Returns the data from the product's row in the table, which are the same for all players.
static Commons::Product ReadProduct(const ProductData& row) {
    Commons::Product offer;
    offer.set_product_id(row.ProductId);
    offer.set_product_store(std::string(EnumName(row.ProductStore)));
    offer.set_store_product_type(std::string(EnumName(row.StoreProductType)));
    offer.set_name_key(row.NameKey);
    offer.set_currency_type(std::string(EnumName(row.CurrencyType)));
    offer.set_price(row.Price);
    offer.set_original_price(row.OriginalPrice);
    offer.set_sales_percent(row.SalesPercent);
    offer.set_bonus_percent(row.BonusPercent);
    offer.set_icon_path(row.IconPath);
    offer.set_desc_key(row.DescKey);
    offer.mutable_reward_ids()->Assign(row.RewardIds.begin(), row.RewardIds.end());
    offer.set_label(std::string(EnumName(row.Label)));
    offer.set_display_type(std::string(EnumName(row.DisplayType)));
    offer.set_display_order(row.DisplayOrder);
    offer.set_recommended_order(row.RecommendedOrder);
    offer.set_buy_limit_count(row.BuyLimitCount);
    SetTimes(row, offer);
    return offer;
}

Commons::Product OfferOf(const Account& account, const ProductData& row) {
    Commons::Product offer = ReadProduct(row);
    const RestockPeriod period = CurrentPeriod(offer, account.Now);
    const bool isRestocked = period.End != noEnd;
    if (isRestocked) *offer.mutable_expiration() = TimestampOf(period.End);
    const seconds saleDuration(DurationOf(row, row.SaleDuration).seconds());
    if (isRestocked && saleDuration.count() > 0) SetSaleTimes(period, saleDuration, account.Now, offer);
    SubtractPurchases(account, period, offer);
    return offer;
}

void RequireAvailable(const Account& account, const Commons::Product& offer) {
    const auto throwRefusal = [](const char* reason) {
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, reason);
    };
    if (account.Now < MomentOf(offer.start_time()) || account.Now > MomentOf(offer.end_time()))
        throwRefusal("the product isn't on sale now");
    // OfferOf has subtracted the earlier purchases. The count is negative if there is no limit.
    const int remainingPurchases = offer.buy_limit_count();
    if (remainingPurchases == 0) throwRefusal("the player has reached the purchase limit");
    const bool isFreeAfterAdvertisement = offer.display_type() == "TodayOfferAdFree";
    if (isFreeAfterAdvertisement) throwRefusal("the product needs an advertisement, and there are none");
    if (offer.display_type() == "TodayOfferVIPFree" && !HasPaidPass(account.State))
        throwRefusal("the product needs a paid battle pass");
}

void RecordPurchase(const Account& account, const Commons::Product& offer) {
    if (IsLimited(offer))
        account.Store.Run(
            "INSERT INTO purchase VALUES (?, ?, ?)", account.Id(), offer.product_id(), account.Now);
}

}  // namespace Orvanta::Backend
