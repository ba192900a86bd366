#include "lobby/runners/RunnerSlot.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "lobby/runners/RunnerProgress.h"
#include "presentation/AtlasManager.h"
#include "presentation/RunnerPicture.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerSlot)
REGISTER_COMPONENT(RunnersListUI)

void RunnersListUI::UpdateData() {
    std::vector<const HeroData*> heroes;
    for (const HeroData& hero : DataManager::AllHeroes())
        if (hero.ShouldDisplay()) heroes.push_back(&hero);
    std::ranges::stable_sort(heroes, {}, &HeroData::Order);
    std::vector<int> heroIds;
    for (const HeroData* hero : heroes) heroIds.push_back(hero->ID);
    SetData(std::move(heroIds));
}

void RunnerSlot::OnCreated() {
    _btnSlot.Clicked().Add([this] {
        const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_runnerId);
        RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, _runnerId, skinId);
    });
}

void RunnerSlot::OnEnabled() {
    StartListening();
    RefreshUI();
}

void RunnerSlot::ApplyData(int runnerId) {
    _runnerId = runnerId;
    RefreshUI();
}

// Returns the currency of the cost that RunnerProgress::CostText shows. Empty if the cost is a number of
// cards.
static std::optional<CurrencyType> CurrencyOfCost(const RunnerProgress& runner) {
    if (runner.IsOwned) return CurrencyType::SuperCoin;
    if (runner.Product) return runner.Product->CurrencyType;
    return std::nullopt;
}

void RunnerSlot::RefreshUI() {
    const RunnerProgress runner(_runnerId);
    if (!runner.Hero) return;
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_runnerId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, _runnerId);
    _imgPortrait.Set(RunnerPicturePath(skin));

    _runnerLevelPanel.SetActive(runner.IsOwned);
    _runnerLevelText.Set(Format("{0}", runner.Level));
    _disabledImage.SetActive(!runner.IsOwned);
    _unlockLevelText.Set(runner.UnlockLevelText());
    const bool canUpgradeOrBuy = runner.CanUpgrade() || runner.CanBuy();
    _mark.SetActive(canUpgradeOrBuy);
    ShowCost(runner);

    // The player looks at the focused runner, and will take part in the next race with the selected one.
    _objOutlineFocused.SetActive(*_curFocusedRunnerId == _runnerId);
    _objSelectedUI.SetActive(*_curSelectedRunnerId == _runnerId);
}

// Shows the cost in money or cards, and how much of it the player has.
void RunnerSlot::ShowCost(const RunnerProgress& runner) const {
    _cardProgressBar.SetValueSilently(runner.AffordableFraction);
    _runnerCardText.Set(runner.CostText());
    const std::optional<CurrencyType> currency = CurrencyOfCost(runner);
    _currencyIcon.SetActive(currency.has_value());
    if (currency) _currencyIcon.Set(AtlasManager::GetSprite(GetIconPath(*currency)));
}

void RunnerSlot::OnEvent(const RunnerUIEvent& event) {
    using enum RunnerUIEvent::E;
    if (event.EventType == FocusRunner) *_curFocusedRunnerId = event.RunnerId;
    if (event.EventType == SelectRunner) *_curSelectedRunnerId = event.RunnerId;
    // ChangeSkin only shows a skin in the locker room, so this slot stays the same.
    if (event.EventType != ChangeSkin) RefreshUI();
}

}  // namespace Orvanta
