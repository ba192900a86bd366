#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "hud/spectator/RunnerSwitchingSlotUI.h"
#include "match/hud/HudEvents.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lets a player who is out of the round choose another runner for the next round. The match offers some
// runners. A few times, the player can reset this offer, or one slot of it, to get other runners.
class RunnerSwitchingUI final : public IBaseUI, Listener<SpectatorUIEvent> {
    bool IsOverlay() const override { return true; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnUpdate() override;
    // Closes this screen when the player runs again or the match is decided. The event is also posted when
    // the player's runner is removed, but this screen only opens after that.
    void OnEvent(const SpectatorUIEvent&) override { Hide(); }

    void SetPopupOpen(bool isOpen);
    void UpdateRunnerSlots(const Player& player) const;
    void OnClickSwitchRunner();
    static void RequestResetOfAllSlots();
    static void RequestResetOfSlot(int slot);
    static constexpr int NoSlot = -1;
    int SelectedSlot() const;  // NoSlot if no runner is selected
    void SelectNone() const;
    // Returns the local player. Null if the session has ended.
    static Player* Local() { return dynamic_cast<Player*>(PlayerManager::Local()); }

    Widget _runnerSwitchingPopup;
    Button _btnOpenSwitchingUI, _btnCloseSwitchingUI, _btnAllReset, _btnSwitchRunner;
    // The last slot is only for players with a battle pass.
    std::array<Ref<RunnerSwitchingSlotUI>, 3> _runnerSwitchingSlotUIs;
    BIND(_runnerSwitchingPopup, _btnOpenSwitchingUI, _btnCloseSwitchingUI, _btnAllReset, _btnSwitchRunner,
        _runnerSwitchingSlotUIs)

    // The ids of the three offered heroes and the number of resets left, as they are shown now.
    std::array<int, 4> _shownOffer{};
};
REGISTER_COMPONENT(RunnerSwitchingUI)

void RunnerSwitchingUI::OnCreated() {
    _btnOpenSwitchingUI.Clicked().Add([this] { SetPopupOpen(true); });
    _btnCloseSwitchingUI.Clicked().Add([this] { SetPopupOpen(false); });
    _btnAllReset.Clicked().Add([this] {
        SelectNone();
        RequestResetOfAllSlots();
    });
    _btnSwitchRunner.Clicked().Add(*this, &RunnerSwitchingUI::OnClickSwitchRunner);
    for (int slot = 0; slot < int(_runnerSwitchingSlotUIs.size()); ++slot) {
        const RunnerSwitchingSlotUI& slotUI = *_runnerSwitchingSlotUIs[size_t(slot)];
        slotUI.ResetClicked().Add([slot] { RequestResetOfSlot(slot); });
        const Toggle& selection = slotUI.ToggleRunner();
        selection.Changed().Add([this](bool) { _btnSwitchRunner.SetInteractable(SelectedSlot() != NoSlot); });
    }
}

// Lets the match offer other runners in all slots. This uses up one of the player's resets.
void RunnerSwitchingUI::RequestResetOfAllSlots() {
    if (Player* player = Local()) player->RPC_ResetRunnerSwitching(/*decreaseResetCount=*/true);
}

// Lets the match offer another runner in this slot. This uses up a reset too.
void RunnerSwitchingUI::RequestResetOfSlot(int slot) {
    if (Player* player = Local()) player->RPC_ResetRunnerSwitchingSlot(slot);
}

void RunnerSwitchingUI::OnEnabled() {
    StartListening();
    _shownOffer = {};
    SelectNone();
    SetPopupOpen(false);
}

void RunnerSwitchingUI::SetPopupOpen(bool isOpen) {
    _runnerSwitchingPopup.SetActive(isOpen);
    _btnOpenSwitchingUI.SetActive(!isOpen);
}

int RunnerSwitchingUI::SelectedSlot() const {
    for (size_t slot = 0; slot < _runnerSwitchingSlotUIs.size(); ++slot)
        if (_runnerSwitchingSlotUIs[slot]->ToggleRunner().IsOn()) return int(slot);
    return NoSlot;
}

void RunnerSwitchingUI::SelectNone() const {
    for (const auto& slot : _runnerSwitchingSlotUIs) slot->ToggleRunner().SetOn(false);
    _btnSwitchRunner.SetInteractable(false);
}

void RunnerSwitchingUI::OnUpdate() {
    const Player* player = Local();
    if (!player) return;
    const auto heroId = [player](size_t slot) { return PlayerHero(player->SwitchingRunners[slot]).HeroID; };
    const std::array offer{heroId(0), heroId(1), heroId(2), player->RunnerSwitchingResetCount.Get()};
    if (_shownOffer == offer) return;
    _shownOffer = offer;
    UpdateRunnerSlots(*player);
}

void RunnerSwitchingUI::UpdateRunnerSlots(const Player& player) const {
    const PlayerHero noHero;  // hides its slot
    const bool canResetSlots = player.CanResetRunnerSwitchingSlot();
    for (size_t slot = 0; slot < _runnerSwitchingSlotUIs.size(); ++slot) {
        const bool isVisible = slot < player.VisibleSwitchingSlots();
        const PlayerHero hero = isVisible ? PlayerHero(player.SwitchingRunners[slot]) : noHero;
        _runnerSwitchingSlotUIs[slot]->UpdateRunner(hero, canResetSlots);
    }
    _btnAllReset.SetInteractable(player.CanResetRunnerSwitching());
    const int resetsLeft = player.RunnerSwitchingResetCount;  // counts down to 0
    const int maxResets = Player::MaxSwitchingResets(player.HasBattlePass);
    Text(_btnAllReset.Object())
        .Set(Format(LocalizationManager::Get("runner_switching_reset"), resetsLeft, maxResets));
}

void RunnerSwitchingUI::OnClickSwitchRunner() {
    if (Player* player = Local()) player->RPC_SelectSwitchingRunner(SelectedSlot());
    Hide();
}

}  // namespace Orvanta
