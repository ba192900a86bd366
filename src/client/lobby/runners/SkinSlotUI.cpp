/*
 * Lists the skins of a runner and lets the player choose one. Each slot keeps a pointer to its
 * table row and redraws from the account data when it is enabled, gets a row, or hears a runner or
 * account event. A click on a skin that the player lacks leads to a preview. Otherwise SelectSkin
 * waits for the backend, then triggers the events that make listening slots redraw.
 */
#include "lobby/runners/SkinSlotUI.h"

#include "account/UserDataManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/PopupOnError.h"
#include "lobby/runners/RunnerChoice.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "presentation/RunnerPicture.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(SkinSlotUI)
REGISTER_COMPONENT(SkinUI)

void SkinUI::UpdateData(int heroId) {
    const auto* skins = DataManager::CharacterSkinData.Find(heroId);
    // Without rows for this runner, the list keeps its previous records, because SetData isn't
    // reached.
    if (!skins) return DebugPrint::LogError("SkinUI", "not exist skin data of hero, hero id : {0}", heroId);
    std::vector<const CharacterSkinData*> records;
    for (const auto& [id, skin] : *skins) records.push_back(&skin);
    SetData(std::move(records));
}

void SkinSlotUI::OnCreated() {
    _btnSkin.Clicked().Add([this] { OnClickSkin(); });
}

void SkinSlotUI::OnEnabled() {
    StartListening();
    UpdateData();
}

void SkinSlotUI::ApplyData(const CharacterSkinData* skin) {
    _skin = skin;
    UpdateData();
}

void SkinSlotUI::UpdateData() {
    // The row is null until ApplyData sets it, so enabling the slot or an event before that draws
    // nothing.
    if (!_skin) return;
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isWorn =
        player.OwnsHero(_skin->HeroId) && player.GetHeroEquippedSkin(_skin->HeroId) == _skin->ID;
    _skinImage.Set(RunnerPicturePath(_skin));
    _skinName.Set(LocalizationManager::Get(_skin->NameKey));
    _skinSelect.SetActive(isWorn);  // the check mark
    _locked.SetActive(!RunnerChoice::HasSkin(*_skin));
    Self().SetSetting("rarity", double(_skin->RarityType));
}

void SkinSlotUI::OnClickSkin() {
    // Clicks are ignored while this slot's last change is still running, so one slot can't start
    // two changes at once.
    if (!_skin || !_skinChange.Done()) return;
    const int heroId = _skin->HeroId, skinId = _skin->ID;
    if (!RunnerChoice::HasSkin(*_skin)) return SkinPreviewPopupUI::Offer(heroId, skinId);
    const bool isRunnerOwned = UserDataManager::Instance().UserData.OwnsHero(heroId);
    _skinChange = Utils::PopupOnErrorAsync(
        SelectSkin(heroId, skinId, isRunnerOwned), LocalizationManager::Get("runner_skin_failed"));
}

// If the player owns the runner, selects the runner for the next race and puts the skin on. Otherwise only
// shows the runner in this skin.
Task<> SkinSlotUI::SelectSkin(int heroId, int skinId, bool isRunnerOwned) {
    if (isRunnerOwned) {
        const Task<> selectHero = RunnerChoice::SelectHero(heroId, skinId);
        co_await selectHero;
        const Task<> wearSkin = RunnerChoice::WearSkin(heroId, skinId);
        co_await wearSkin;
    }
    // If either call above throws, this isn't reached, and no listener hears of a choice that
    // failed.
    RunnerUIEvent::Trigger(RunnerUIEvent::E::SelectSkin, heroId, skinId);
    if (isRunnerOwned) RunnerUIEvent::Trigger(RunnerUIEvent::E::SelectRunner, heroId, skinId);
}

}  // namespace Orvanta
