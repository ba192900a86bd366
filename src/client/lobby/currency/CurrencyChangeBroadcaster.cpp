/*
 * Collects what the player gains, so that counters can show it later with flying icons. A listener
 * compares the old and new account at each update and adds increases to heldBack, the state that
 * all functions here share. The two PlayAcquireEffect functions take gains out again, everything
 * at once or a single currency, and post a CurrencyAcquireEvent for each currency released.
 */
#include "lobby/currency/CurrencyChangeBroadcaster.h"

#include <map>

#include "events/EventBus.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

struct HeldBackGains {
    std::map<Currency, int> Amounts;
    bool IsHoldingBackInLobby = false;
};
PerGameInstance<HeldBackGains> heldBack;

// A new Currency must be added here and in AmountOf, otherwise its gains are never held back.
constexpr Currency AllCurrencies[] = {Currency::Gold, Currency::Gem, Currency::RunnerMaterial,
    Currency::TrainingPassPoint, Currency::WeeklyMissionPoint, Currency::Exp, Currency::BoxTicket,
    Currency::Trophies};

constexpr double SecondsBetweenCurrencies = 0.2;
constexpr double FlightSeconds = 0.8;

// Lets the gains fly to their counters. Each currency starts a moment after the previous one.
Task<> PlayOneByOne(std::map<Currency, int> amounts, Widget startPivot) {
    // The map is sorted, so currencies fly in the order of the enum. The parameters are copies,
    // because the caller's variables are gone while this coroutine waits.
    for (const auto& [currency, amount] : amounts) {
        Post(CurrencyAcquireEvent{currency, amount, startPivot});
        co_await UnscaledDelay(SecondsBetweenCurrencies);
    }
    // With three currencies, flights start after 0, 0.2 and 0.4 seconds. The loop ends at 0.6, and
    // the task at 1.4 seconds.
    if (!amounts.empty()) co_await UnscaledDelay(FlightSeconds);
}

// Outside of the lobby, gains are always held back. In the lobby, they are held back from a call of
// HoldBackGains to the next call of PlayAcquireEffect(startPivot).
bool AreGainsHeldBack() {
    const bool isInLobby = GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
    return !isInLobby || heldBack->IsHoldingBackInLobby;
}

// Called when the account was updated. Stores the gains that the counters must not show yet.
void CheckCurrenciesChanged(const UserDataSyncEvent& update) {
    const UserData &previous = *update.Previous, &current = *update.NewSyncedOne;
    const bool isOtherAccount = previous.UserId != current.UserId;
    // The difference between two accounts isn't a gain. What was held back for the previous
    // account is dropped too, and so is a pending HoldBackGains.
    if (isOtherAccount) {
        *heldBack = {};
        return;
    }
    // Gains held back earlier, such as those from a race, stay stored.
    if (!AreGainsHeldBack()) return;
    for (const Currency currency : AllCurrencies) {
        const int gain = CurrencyChangeBroadcaster::AmountOf(current, currency) -
                         CurrencyChangeBroadcaster::AmountOf(previous, currency);
        // Spending doesn't reduce what is held back. If gold goes from 100 to 150 and then to 120,
        // the gain of 50 remains.
        if (gain > 0) heldBack->Amounts[currency] += gain;
    }
}
const PermanentListener<UserDataSyncEvent> check(&CheckCurrenciesChanged);

}  // namespace

int CurrencyChangeBroadcaster::AmountOf(const UserData& account, Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return account.Gold;
        case Currency::Gem:
            return account.Gem;
        case Currency::RunnerMaterial:
            return account.HeroMaterial;  // another name for runner material
        case Currency::TrainingPassPoint:
            return account.BattlePass.PassPoints;  // the training pass is the battle pass
        case Currency::WeeklyMissionPoint:
            return account.WeeklyMissionPoint;
        case Currency::Exp:
            return int(account.Exp);
        case Currency::BoxTicket:
            return account.BoxTicket;
        case Currency::Trophies:
            // Unranked players count as having none, so on becoming ranked, all their trophies are
            // a gain.
            return account.Ranked ? account.Trophies() : 0;
    }
    return 0;
}

// Returns an empty value for rewards without a counter. No content type leads to Trophies.
std::optional<Currency> CurrencyChangeBroadcaster::CurrencyOf(ContentType type) {
    switch (type) {
        case ContentType::Gold:
            return Currency::Gold;
        case ContentType::Gem:
            return Currency::Gem;
        case ContentType::RunnerMaterial:
            return Currency::RunnerMaterial;
        case ContentType::BattlePassPoint:
            return Currency::TrainingPassPoint;  // another name for battle pass points
        case ContentType::WeeklyMissionPoint:
            return Currency::WeeklyMissionPoint;
        case ContentType::AccountExp:
            return Currency::Exp;
        case ContentType::BoxTicket:
            return Currency::BoxTicket;
        default:
            return {};
    }
}

// Stays in force until PlayAcquireEffect(startPivot) or a change of account. Releasing a single
// currency doesn't end it.
void CurrencyChangeBroadcaster::HoldBackGains() {
    heldBack->IsHoldingBackInLobby = true;
}

Task<> CurrencyChangeBroadcaster::PlayAcquireEffect(Widget startPivot) {
    // Empties the store before the first event is posted, so HeldBackAmount no longer includes
    // these gains, and new ones that arrive during the flights are kept separately.
    const HeldBackGains released = std::exchange(*heldBack, {});
    return PlayOneByOne(released.Amounts, startPivot);
}

void CurrencyChangeBroadcaster::PlayAcquireEffect(Currency currency, int amount, Widget startPivot) {
    const int heldBackAmount = HeldBackAmount(currency);
    // Never releases more than is held back. With 50 held back, a request for 30 releases 30 and
    // leaves 20, and a request for 80 releases 50.
    const int releasedAmount = std::min(amount, heldBackAmount);
    if (releasedAmount <= 0) return;
    // Removes the entry instead of leaving a 0, for which PlayOneByOne would post an empty gain
    // and wait.
    if (releasedAmount == heldBackAmount)
        heldBack->Amounts.erase(currency);
    else
        heldBack->Amounts[currency] -= releasedAmount;
    Post(CurrencyAcquireEvent{currency, releasedAmount, startPivot});
}

int CurrencyChangeBroadcaster::HeldBackAmount(Currency currency) {
    // Uses find, because operator[] would add an entry of 0 for each currency asked about.
    const auto gain = heldBack->Amounts.find(currency);
    return gain == heldBack->Amounts.end() ? 0 : gain->second;
}

}  // namespace Orvanta
