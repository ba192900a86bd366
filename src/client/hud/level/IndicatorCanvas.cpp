#include "app/GameWindow.h"
#include "controls/OVInputManager.h"
#include "hud/RestartUI.h"
#include "hud/level/OffScreenCharacterIndicator.h"
#include "hud/level/ViewPerObject.h"
#include "match/hud/OffScreenIndicator.h"
#include "match/players/AgentManager.h"
#include "presentation/IBaseUI.h"
#include "presentation/UIManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Points to other runners and to objects that are out of view.
class IndicatorCanvas final : public IBaseUI, Listener<FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const FrameEndedEvent&) override;

    ViewPerObject<OffScreenCharacterIndicator, OVHeroController> _indicators;
    ViewPerObject<OffScreenCharacterIndicator, OffScreenIndicator> _things;
};
REGISTER_COMPONENT(IndicatorCanvas)

static std::vector<TakenPlace> PlacesOfButtons() {
    std::vector<Widget> buttons = OVInputManager::Instance().ShownButtons();
    if (const RestartUI* restart = UIManager::Instance().GetUI<RestartUI>())
        for (const Widget& button : restart->Buttons())
            if (button.Active()) buttons.push_back(button);
    std::vector<TakenPlace> places;
    for (const Widget& button : buttons) places.push_back({button.Middle(), button.Size() * button.Scale()});
    return places;
}

void IndicatorCanvas::OnEvent(const FrameEndedEvent&) {
    const GamePhase phase = OV::CurrentPhase();
    const OVHeroController* local = OVHeroController::Local->Get();
    const bool isRacing = phase == GamePhase::Countdown || phase == GamePhase::Running;
    // Before some races the camera shows another place. Then there are no indicators.
    const bool hasRunner =
        local && local->IsSpawned() && local->IsActivated() && OffScreenCharacterIndicator::IsInView(*local);
    std::vector<OVHeroController*> others;
    std::vector<OffScreenIndicator*> things;
    if (isRacing && hasRunner) {
        std::ranges::copy_if(AgentManager::AllAgents(), std::back_inserter(others),
            [local](const OVHeroController* runner) { return runner != local && runner->IsActivated(); });
        things = OffScreenIndicator::All();
    }

    std::vector<TakenPlace> taken = PlacesOfButtons();
    _indicators.Update(others, Self(), [&](OffScreenCharacterIndicator& indicator, const auto& other) {
        indicator.Show(other, local->Object().Position(), taken);
    });
    _things.Update(things, Self(), [&](OffScreenCharacterIndicator& indicator, const auto& thing) {
        indicator.Show(thing, local->Object().Position(), taken);
    });
}

}  // namespace Orvanta
