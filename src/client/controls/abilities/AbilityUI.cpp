#include "controls/abilities/AbilityUI.h"

#include <utility>

#include "core/Text.h"
#include "data/buffs/BuffData.h"
#include "presentation/AtlasManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void AbilityUI::OnUpdate() {
    const State state = CurrentState();
    if (_shownState == state) return;
    const std::optional<State> previousState = std::exchange(_shownState, state);
    Show(state);
    const bool wasShown = previousState && previousState->IsShown;
    if (wasShown) AnimateChange(*previousState, state);
}

AbilityUI::State AbilityUI::CurrentState() const {
    const OVHeroController* runner = OVHeroController::Local->Get();
    if (!runner || !runner->IsValid()) return {.IsShown = false};
    State state = StateOf(*runner);
    state.IsBlockedByBuff = runner->HasNetworkBuff(BuffType::Silence);
    return state;
}

void AbilityUI::AnimateChange(const State& previous, const State& current) const {
    // The gauge lights up if it rises by at least this much in one frame, for example because of a collected
    // orb. By itself, the gauge rises more slowly.
    constexpr int minVisibleGain = 3;  // percent
    const bool hasGained = current.ShowsCharge && current.Charge >= previous.Charge + minVisibleGain;
    if (hasGained) Self().Play("Gained");
    const bool becomesReady = current.IsReady && !previous.IsReady;
    if (becomesReady) {
        Self().Play("Ready");
        OnReady();
    }
}

// Returns how much of the gauge is filled, from 0 to 1. While a combo can be continued, the gauge empties, to
// show how much time is left to press the button again.
double AbilityUI::GaugeFill(const State& state) {
    if (state.IsReady) return 1;
    const int percent = state.CanContinueCombo ? 100 - state.Charge : state.Charge;
    return percent / 100.;
}

// Keeps the current picture if `sprite` is empty.
static void SetSprite(const Image& image, std::string_view sprite) {
    if (!sprite.empty()) image.Set(AtlasManager::GetSprite(sprite));
}

void AbilityUI::Show(const State& state) const {
    _root.SetActive(state.IsShown);
    _gauge.SetSetting("fill", GaugeFill(state));
    _root.SetSetting("continuesCombo", state.CanContinueCombo);
    _charge.SetActive(state.ShowsCharge);
    _charge.Set(Format("{0}", state.Charge));
    _icon.SetActive(!state.ShowsCharge);
    SetSprite(_icon, state.Icon);
    _frame.SetActive(!state.Frame.empty());
    SetSprite(_frame, state.Frame);
    _glow.SetActive(state.IsReady && !state.Glow.empty());
    SetSprite(_glow, state.Glow);
    _aim.SetActive(state.CanAim);
    _badge.SetActive(state.Count > 0);
    _count.Set(Format("{0}", state.Count));
    if (state.Color) _root.SetColor(*state.Color);
    _disabledIcon.SetActive(state.IsBlockedByBuff);
}

}  // namespace Orvanta
