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

    ViewPerObject<OffScreenCharacterIndicator, OVHeroController> _runnerIndicators;
    ViewPerObject<OffScreenCharacterIndicator, OffScreenIndicator> _objectIndicators;
};
REGISTER_COMPONENT(IndicatorCanvas)

static std::vector<CoveredArea> AreasOfButtons() {
    std::vector<Widget> buttons = OVInputManager::Instance().ShownButtons();
    if (const RestartUI* restart = UIManager::Instance().GetUI<RestartUI>())
        for (const Widget& button : restart->Buttons())
            if (button.Active()) buttons.push_back(button);
    std::vector<CoveredArea> areas;
    for (const Widget& button : buttons) areas.push_back({button.Middle(), button.Size() * button.Scale()});
    return areas;
}

// Returns the local player's runner. Null while the player isn't in a race, or while the camera shows another
// part of the level, such as the goal before a time attack.
static const OVHeroController* FindLocalRunnerInView() {
    const GamePhase phase = OV::CurrentPhase();
    const bool isRacing = phase == GamePhase::Countdown || phase == GamePhase::Running;
    const OVHeroController* local = OVHeroController::Local->Get();
    const bool hasRunner = local && local->IsSpawned() && local->IsActivated();
    const bool isInView = isRacing && hasRunner && OffScreenCharacterIndicator::IsInView(*local);
    return isInView ? local : nullptr;
}

void IndicatorCanvas::OnEvent(const FrameEndedEvent&) {
    // The targets of the indicators. If these lists stay empty, all indicators disappear.
    std::vector<OVHeroController*> otherRunners;
    std::vector<OffScreenIndicator*> markedObjects;  // an OffScreenIndicator marks an object as a target
    Vector3 localPosition;
    if (const OVHeroController* local = FindLocalRunnerInView()) {
        localPosition = local->Object().Position();
        std::ranges::copy_if(AgentManager::AllAgents(), std::back_inserter(otherRunners),
            [local](const OVHeroController* runner) { return runner != local && runner->IsActivated(); });
        markedObjects = OffScreenIndicator::All();
    }

    // Each indicator adds its own area, so that the next ones avoid it.
    std::vector<CoveredArea> covered = AreasOfButtons();
    const auto show = [&](OffScreenCharacterIndicator& indicator, const auto& target) {
        indicator.Show(target, localPosition, covered);
    };
    _runnerIndicators.Update(otherRunners, Self(), show);
    _objectIndicators.Update(markedObjects, Self(), show);
}

}  // namespace Orvanta
