#include "lobby/currency/CurrencyChangeBroadcaster.h"

#include <map>

#include "events/EventBus.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

struct Gains {
    std::map<Currency, int> Held;
    bool IsHoldingBackInLobby = false;
};
const PerGame<Gains> gains;

constexpr double SecondsBetweenCurrencies = 0.2;
constexpr double FlightSeconds = 0.8;

Task<> Play(std::map<Currency, int> played, Widget startPivot) {
    for (const auto& [currency, amount] : played) {
        Post(CurrencyAcquireEvent{currency, amount, startPivot});
        co_await UnscaledDelay(SecondsBetweenCurrencies);
    }
    if (!played.empty()) co_await UnscaledDelay(FlightSeconds);
}

void CheckCurrenciesChanged(const UserDataSyncEvent& account) {
    const UserData &previous = *account.Previous, &current = *account.NewSyncedOne;
    if (previous.UserId != current.UserId) {
        *gains = {};
        return;
    }
    if (GameSceneManager::CurrentSceneType() == SceneType::LOBBY && !gains->IsHoldingBackInLobby) return;
    for (const Currency currency :
        {Currency::Gold, Currency::Gem, Currency::RunnerMaterial, Currency::TrainingPassPoint,
            Currency::WeeklyMissionPoint, Currency::Exp, Currency::BoxTicket, Currency::Trophies}) {
        const int gain = CurrencyChangeBroadcaster::AmountOf(current, currency) -
                         CurrencyChangeBroadcaster::AmountOf(previous, currency);
        if (gain > 0) gains->Held[currency] += gain;
    }
}
const StandingListener<UserDataSyncEvent> check(&CheckCurrenciesChanged);

}  // namespace

int CurrencyChangeBroadcaster::AmountOf(const UserData& account, Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return account.Gold;
        case Currency::Gem:
            return account.Gem;
        case Currency::RunnerMaterial:
            return account.HeroMaterial;
        case Currency::TrainingPassPoint:
            return account.BattlePass.PassPoints;
        case Currency::WeeklyMissionPoint:
            return account.WeeklyMissionPoint;
        case Currency::Exp:
            return int(account.Exp);
        case Currency::BoxTicket:
            return account.BoxTicket;
        case Currency::Trophies:
            return account.Ranked ? account.Trophies() : 0;
    }
    return 0;
}

std::optional<Currency> CurrencyChangeBroadcaster::CurrencyOf(ContentType type) {
    switch (type) {
        case ContentType::Gold:
            return Currency::Gold;
        case ContentType::Gem:
            return Currency::Gem;
        case ContentType::RunnerMaterial:
            return Currency::RunnerMaterial;
        case ContentType::BattlePassPoint:
            return Currency::TrainingPassPoint;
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

void CurrencyChangeBroadcaster::HoldBack() {
    gains->IsHoldingBackInLobby = true;
}

Task<> CurrencyChangeBroadcaster::PlayAcquireEffect(Widget startPivot) {
    return Play(std::exchange(*gains, {}).Held, startPivot);
}

void CurrencyChangeBroadcaster::PlayAcquireEffect(Currency currency, int amount, Widget startPivot) {
    const int played = std::min(amount, HeldBack(currency));
    if (played <= 0) return;
    if ((gains->Held[currency] -= played) == 0) gains->Held.erase(currency);
    Post(CurrencyAcquireEvent{currency, played, startPivot});
}

int CurrencyChangeBroadcaster::HeldBack(Currency currency) {
    const auto held = gains->Held.find(currency);
    return held == gains->Held.end() ? 0 : held->second;
}

}  // namespace Orvanta
