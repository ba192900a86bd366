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
    const State state = hasRunner ? StateOf(*runner) : State{.IsThere = false};
    if (!_isFirstUpdate && state == _shown && isSilenced == _isSilenced) return;

    // Percent; the gauge rises less than this by itself from one frame to the next.
    constexpr int minVisibleGain = 3;
    const bool hasGained =
        !_isFirstUpdate && state.ShowsCharge && state.Charge >= _shown.Charge + minVisibleGain;
    const bool becomesReady = !_isFirstUpdate && state.IsReady && _shown.IsThere && !_shown.IsReady;
    Show(state);
    _disabledIcon.SetActive(isSilenced);
    _shown = state;
    _isSilenced = isSilenced;
    _isFirstUpdate = false;
    if (hasGained) Self().Play("Gained");
    if (!becomesReady) return;
    Self().Play("Ready");
    OnReady();
}

void AbilityUI::Show(const State& state) const {
    _root.SetActive(state.IsThere);
    _gauge.SetSetting("fill", state.IsReady ? 1 : (state.GoesOn ? 100 - state.Charge : state.Charge) / 100.);
    _root.SetSetting("goesOn", state.GoesOn);
    _icon.SetActive(!state.ShowsCharge);
    if (!state.Icon.empty()) _icon.Set(AtlasManager::GetSprite(state.Icon));
    for (const auto& [image, path, isThere] :
        {std::tuple(_frame, state.Frame, true), std::tuple(_glow, state.Glow, state.IsReady)}) {
        image.SetActive(isThere && !path.empty());
        if (!path.empty()) image.Set(AtlasManager::GetSprite(path));
    }
    _charge.SetActive(state.ShowsCharge);
    _charge.Set(Format("{0}", state.Charge));
    _aim.SetActive(state.CanAim);
    _badge.SetActive(state.Count > 0);
    _count.Set(Format("{0}", state.Count));
    if (state.Color.a > 0) _root.SetColor(state.Color);
}

}  // namespace Orvanta
