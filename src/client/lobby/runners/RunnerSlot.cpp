#include "lobby/runners/RunnerSlot.h"

#include <algorithm>
#include <cmath>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "lobby/runners/RunnerOffer.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerSlot)
REGISTER_COMPONENT(RunnersListUI)

void RunnersListUI::UpdateData() {
    std::vector<const HeroData*> shown;
    for (const HeroData& hero : DataManager::AllHeroes())
        if (hero.ShouldDisplay()) shown.push_back(&hero);
    std::ranges::stable_sort(shown, {}, &HeroData::Order);
    std::vector<int> ids;
    for (const HeroData* hero : shown) ids.push_back(hero->ID);
    SetData(std::move(ids));
}

void RunnerSlot::OnCreated() {
    _btnSlot.Clicked().Add([this] {
        const int skin = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_runnerId);
        RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, _runnerId, skin);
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

void RunnerSlot::RefreshUI() {
    const RunnerOffer runner(_runnerId);
    if (!runner.Hero) return;
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_runnerId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, _runnerId);
    _imgPortrait.Set(skin ? AtlasManager::GetSprite(skin->RunnerBgPath) : "");

    _runnerLevelPanel.SetActive(runner.IsOwned);
    _runnerLevelText.Set(Format("{0}", runner.Level));
    _disabledImage.SetActive(!runner.IsOwned);
    _comesAtText.Set(runner.UnlockLevelText());
    _mark.SetActive(runner.CanUpgrade() || runner.CanBuy());
    Self().SetSetting("share", runner.Progress);
    _cardProgressBar.SetValueSilently(runner.Progress);
    const CurrencyType pays = runner.IsOwned   ? CurrencyType::SuperCoin
                              : runner.Product ? runner.Product->CurrencyType
                                               : CurrencyType::Gold;
    _currencyIcon.Set(AtlasManager::GetSprite(GetIconPath(pays)));
    _runnerCardText.Set(runner.CostText());
    ShowMarks();
}

void RunnerSlot::ShowMarks() {
    _objOutlineFocused.SetActive(*_curFocusedRunnerId == _runnerId);
    _objSelectedUI.SetActive(*_curSelectedRunnerId == _runnerId);
}

void RunnerSlot::OnEvent(const RunnerUIEvent& event) {
    using enum RunnerUIEvent::E;
    if (event.EventType == FocusRunner) *_curFocusedRunnerId = event.RunnerId;
    if (event.EventType == SelectRunner) *_curSelectedRunnerId = event.RunnerId;
    if (event.EventType == ChangeSkin) return;
    RefreshUI();
}

}  // namespace Orvanta
