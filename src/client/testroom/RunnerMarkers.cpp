#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/hero/OVHeroController.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Shows the position of the player's runner in the simulation (green), its velocity (a red line), and the
// position at which the runner is drawn (orange). The drawn position follows the simulated one smoothly.
class RunnerMarkers final : public Component {
    void OnLateUpdate() override;
};
REGISTER_COMPONENT(RunnerMarkers)

void RunnerMarkers::OnLateUpdate() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = TestRoomData::Instance().ShowRunnerMarkers && runner && runner->IsSpawned();
    for (GameObject* marker : Object().Children()) marker->SetActive(isShown);
    if (!isShown) return;
    constexpr float lookAhead = 0.1f;  // seconds; the red line ends where the runner would be after this time
    const Vector3 inFront{0, 0, -1};   // the markers are drawn in front of the runner's body
    const Vector3 simulatedPosition = runner->Object().Position() + inFront;
    const Vector3 drawnPosition = runner->EffectTransform().Position() + inFront;
    Object().Find("Simulated")->SetPosition(simulatedPosition);
    Object().Find("Drawn")->SetPosition(drawnPosition);
    Object().Find("Velocity")->Get<Line>()->Points = {
        simulatedPosition, simulatedPosition + runner->Velocity() * lookAhead};
}

}  // namespace Orvanta
