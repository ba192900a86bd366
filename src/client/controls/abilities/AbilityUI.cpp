#include "controls/abilities/AbilityUI.h"

#include "core/Text.h"
#include "data/buffs/BuffData.h"
#include "presentation/AtlasManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void AbilityUI::OnUpdate() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool hasRunner = runner && runner->IsValid();
    const bool isSilenced = hasRunner && runner->HasNetworkBuff(BuffType::Silence);
    const State state = hasRunner ? StateOf(*runner) : State{.IsShown = false};
    const bool hasChanged = state != _previousState || isSilenced != _isSilenced;
    if (!_isFirstUpdate && !hasChanged) return;

    const bool wasShown = !_isFirstUpdate && _previousState.IsShown;
    // The gauge lights up if it rises by at least this much in one frame, for example because of a collected
    // orb. By itself, the gauge rises more slowly.
    constexpr int minVisibleGain = 3;  // percent
    const bool hasGained =
        wasShown && state.ShowsCharge && state.Charge >= _previousState.Charge + minVisibleGain;
    const bool becomesReady = wasShown && state.IsReady && !_previousState.IsReady;
    Show(state);
    _disabledIcon.SetActive(isSilenced);
    _previousState = state;
    _isSilenced = isSilenced;
    _isFirstUpdate = false;
    if (hasGained) Self().Play("Gained");
    if (!becomesReady) return;
    Self().Play("Ready");
    OnReady();
}

// Returns how much of the gauge is filled, from 0 to 1. While a combo can be continued, the gauge empties, to
// show the time that is left for that.
double AbilityUI::GaugeFill(const State& state) {
    if (state.IsReady) return 1;
    const int percent = state.ContinuesCombo ? 100 - state.Charge : state.Charge;
    return percent / 100.;
}

// Keeps the current picture if `sprite` is empty.
static void SetSprite(const Image& image, std::string_view sprite) {
    if (!sprite.empty()) image.Set(AtlasManager::GetSprite(sprite));
}

void AbilityUI::Show(const State& state) const {
    _root.SetActive(state.IsShown);
    _gauge.SetSetting("fill", GaugeFill(state));
    _root.SetSetting("continuesCombo", state.ContinuesCombo);
    _icon.SetActive(!state.ShowsCharge);
    SetSprite(_icon, state.Icon);
    _frame.SetActive(!state.Frame.empty());
    SetSprite(_frame, state.Frame);
    _glow.SetActive(state.IsReady && !state.Glow.empty());
    SetSprite(_glow, state.Glow);
    _charge.SetActive(state.ShowsCharge);
    _charge.Set(Format("{0}", state.Charge));
    _aim.SetActive(state.CanAim);
    _badge.SetActive(state.Count > 0);
    _count.Set(Format("{0}", state.Count));
    if (state.Color) _root.SetColor(*state.Color);
}

}  // namespace Orvanta
