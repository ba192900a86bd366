/*
 * Drives the screen where the player looks through the runners, and keeps the runner being looked
 * at (_focusedHeroId) apart from the one selected in the account. Opening fills the list and sends
 * SelectRunner and FocusRunner, which come back through OnEvent; runner, skin and upgrade events
 * end in ShowFocusedInfo. The 3D model belongs to a shared GalleryController, which OnEnabled sets
 * up and OnDisabled hands back, and whose instance can be null. The select button chooses an owned
 * runner and closes the screen, or offers a runner that isn't owned.
 */
#include "lobby/runners/RunnersUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/skills/SkillData.h"
#include "interfaces/PopupOnError.h"
#include "lobby/LobbyUI.h"
#include "lobby/runners/RunnerChoice.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/RunnerUpgradeUI.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/RunnerPicture.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnersUI)

void RunnersUI::OnCreated() {
    _btnRunnersBack.Clicked().Add(&RunnersUI::CloseWithTransition);
    _btnRunnersSelect.Clicked().Add([this] {
        Utils::PopupOnErrorAsync(OnClickSelect(), LocalizationManager::Get("runner_select_failed"));
    });
    _btnSkillInfo.Clicked().Add(*this, &RunnersUI::OpenUpgradeUI);
    _btnRankUp.Clicked().Add(*this, &RunnersUI::OpenUpgradeUI);
    _toggleShowRunnerImg.Changed().Add(*this, &RunnersUI::ShowRunnerImage);
}

// Called when this screen opens, and when another screen that covered it is closed. The runner may have been
// changed on that screen.
void RunnersUI::OnEnabled() {
    StartListening();
    if (GalleryController* gallery = GalleryController::Instance()) {
        gallery->SetGalleryControlData(_runnerGalleryData);
        gallery->SetRunnerUIPlatformEffect(true);
        gallery->SetPlatformVisibility(false);
        gallery->ShowHeroModel(!_toggleShowRunnerImg.IsOn());
    }
    ShowFocusedInfo(_focusedHeroId, CurrentUser().GetHeroEquippedSkin(_focusedHeroId));
}

// Undoes the gallery settings of OnEnabled. The model is shown whatever the toggle says, or it
// would stay hidden outside this screen after the player had switched to the picture.
void RunnersUI::OnDisabled() {
    StopListening();
    GalleryController* gallery = GalleryController::Instance();
    if (!gallery) return;
    gallery->ResetGalleryControlData();
    gallery->SetRunnerUIPlatformEffect(false);
    gallery->SetPlatformVisibility(true);
    gallery->ShowHeroModel(true);
}

Task<> RunnersUI::OnOpen() {
    _runnerListUI->UpdateData();
    _runnerListUI->ScrollToStart();
    Refresh();
    return {};
}

void RunnersUI::OnClose() {
    UIManager::Instance().RefreshUI<LobbyUI>();
}

// Moves the view back to the selected runner. The handler of SelectRunner still refreshes the
// button for the old _focusedHeroId; the FocusRunner sent after it moves the focus and refreshes
// the button again.
void RunnersUI::Refresh() {
    const int heroId = CurrentUser().SelectedHeroId, skinId = CurrentUser().GetHeroEquippedSkin(heroId);
    RunnerUIEvent::Trigger(RunnerUIEvent::E::SelectRunner, heroId, skinId);
    RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, heroId, skinId);
}

void RunnersUI::OnEvent(const RunnerUIEvent& event) {
    using enum RunnerUIEvent::E;
    switch (event.EventType) {
        case FocusRunner:
            return Focus(event.RunnerId, event.SkinId);
        case SelectSkin:
            return ShowFocusedInfo(event.RunnerId, event.SkinId);
        case SelectRunner:
            // The button belongs to the runner being looked at, not to the one in the event. If
            // runner 3 is in focus and 5 gets selected, the button is refreshed for 3 and isn't
            // marked as chosen.
            RefreshSelectButton(_focusedHeroId);
            return UpdateSelectHeroToNetLobby();  // shows the selected runner to the party
        case UpgradeRunner:
        case RefreshRunnerSlot:
            return ShowFocusedInfo(_focusedHeroId, CurrentUser().GetHeroEquippedSkin(_focusedHeroId));
        case ChangeSkin:  // despite its name: the player only looks at a skin, in the locker room
            return;
    }
}

void RunnersUI::Focus(int heroId, int skinId) {
    // Focusing the same runner again skips this block, so the skin list keeps its scroll position
    // and only the details are redrawn.
    if (heroId != _focusedHeroId) {
        _focusedHeroId = heroId;
        _skinUI->UpdateData(heroId);
        _skinUI->ScrollToStart();
    }
    ShowFocusedInfo(heroId, skinId);
}

void RunnersUI::ShowFocusedInfo(int heroId, int skinId) {
    const RunnerProgress runner(heroId);
    // ShowProgress and SelectButtonText use Hero without checking it, so an unknown id has to stop
    // here. The screen then keeps what it showed before.
    if (!runner.Hero) return;
    _background->SelectBackground(heroId);
    _heroName.Set(runner.Hero->FullName());
    _heroNickname.Set(runner.Hero->Nickname());
    if (const SkillData* skill = DataManager::Skills.Find(runner.Hero->SkillId)) {
        _runnerSkillImage.Set(AtlasManager::GetSprite(skill->IconPath));
        _skillName.Set(skill->FullName());
    }
    ShowProgress(runner);
    RefreshSelectButton(heroId);

    const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId);
    // The picture and the 3D model both get the skin, whichever of them is visible. That is why
    // ShowRunnerImage only has to switch their visibility.
    _runnerImage.Set(RunnerPicturePath(skin));
    if (GalleryController* gallery = GalleryController::Instance()) gallery->SetHero(heroId, skinId);
}

// Shows the runner's level and values. Also shows the mastery if the player owns the runner, or else how many
// cards of the runner the player has.
void RunnersUI::ShowProgress(const RunnerProgress& runner) {
    _runnerUpgradeBasicUI->RefreshUI(runner.Hero->ID);
    _masteryInfoUI->ShowMasteryInfo(runner.Hero->ID);
    _masteryInfoUI->Self().SetActive(runner.IsOwned);
    _btnRankUp.SetActive(runner.IsOwned);
    _rankUpMark.SetActive(runner.CanUpgrade());
    _cards.SetActive(!runner.IsOwned);
    _cards.Set(
        Format(LocalizationManager::Get("runner_cards"), runner.CardCount, runner.Hero->UnlockCardCost));
}

static std::string SelectButtonText(const RunnerProgress& runner, bool isSelected) {
    // The order of the checks matters: a runner who isn't playable reads as locked even if owned
    // or selected, and the offer to buy is left for playable runners who aren't owned.
    if (!runner.Hero->Playable) return LocalizationManager::Get("runner_ui_locked");
    if (isSelected) return LocalizationManager::Get(LocalizationKey::SELECT_BUTTON_SELECTED);
    if (runner.IsOwned) return LocalizationManager::Get(LocalizationKey::SELECT_BUTTON);
    return LocalizationManager::Get("buy_runner");
}

// Updates the button that selects the runner for the next race. If the player doesn't own the runner, the
// button offers the runner instead.
void RunnersUI::RefreshSelectButton(int heroId) {
    const RunnerProgress runner(heroId);
    if (!runner.Hero) return;
    const bool isSelected = heroId == CurrentUser().SelectedHeroId;
    _btnRunnersSelect.SetInteractable(!isSelected && runner.Hero->Playable);
    _btnRunnersSelect.SetSetting("chosen", isSelected);
    _selectBtnText.Set(SelectButtonText(runner, isSelected));
    // The check of Product also protects the price lines below, which dereference it. A playable
    // runner without a product shows no price, but the button stays enabled and a click still
    // leads to the offer.
    const bool isForSale = !runner.IsOwned && runner.Hero->Playable && runner.Product;
    _priceIcon.SetActive(isForSale);
    _priceText.SetActive(isForSale);
    if (!isForSale) return;
    _priceIcon.Set(AtlasManager::GetSprite(GetIconPath(runner.Product->CurrencyType)));
    _priceText.Set(runner.CostText());
}

void RunnersUI::ShowRunnerImage(bool show) {
    _runnerImage.SetActive(show);
    if (GalleryController* gallery = GalleryController::Instance()) gallery->ShowHeroModel(!show);
}

void RunnersUI::OpenUpgradeUI() {
    if (RunnerUpgradeUI* popup = UIManager::Instance().OpenUI<RunnerUpgradeUI>())
        popup->RefreshUI(_focusedHeroId);
}

// -------------------------------------------------------------------------------------------- selecting

Task<> RunnersUI::OnClickSelect() {
    const int heroId = _focusedHeroId;
    if (!CurrentUser().OwnsHero(heroId)) {
        // Buying the default skin is what unlocks a runner, so that skin is offered. This screen
        // stays open behind the offer.
        SkinPreviewPopupUI::Offer(heroId, DataManager::Heroes[heroId].DefaultSkin);
        co_return;
    }
    const Task<> choice = RunnerChoice::SelectHero(heroId, CurrentUser().GetHeroEquippedSkin(heroId));
    co_await choice;
    // This has to wait for the choice, because it reads the selected runner from the account and
    // announces it to the lobby.
    CloseWithTransition();
    if (GalleryController* gallery = GalleryController::Instance()) gallery->Play("Win");
}

// Closes this screen. The lobby then shows the selected runner, even if the player has looked at another one.
void RunnersUI::CloseWithTransition() {
    const int heroId = CurrentUser().SelectedHeroId;
    RunnerUIEvent::Trigger(RunnerUIEvent::E::SelectRunner, heroId, CurrentUser().GetHeroEquippedSkin(heroId));
    UIManager::Instance().CloseUI<RunnersUI>();
}

// Shows the selected runner to the other members of the party.
void RunnersUI::UpdateSelectHeroToNetLobby() {
    if (!GroupSessionManager::IsEnteredGroup()) return;
    auto* localPlayer = dynamic_cast<Player*>(PlayerManager::Local());
    if (!localPlayer) return;
    const int heroId = CurrentUser().SelectedHeroId, skinId = CurrentUser().GetHeroEquippedSkin(heroId);
    // SelectRunner is also sent when this screen opens and closes, often with nothing changed.
    // Comparing both ids avoids a needless RPC then, while a new skin on the same runner still
    // gets sent.
    const bool isKnown = localPlayer->HeroID == heroId && localPlayer->SkinID == skinId;
    if (!isKnown) localPlayer->RPC_LobbyHeroUpdate(heroId, skinId);
}

}  // namespace Orvanta
