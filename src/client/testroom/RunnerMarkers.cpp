#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/hero/OVHeroController.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Shows where the simulation has the player's runner (green), its velocity (a red line) and where it is drawn
// (orange). The drawn runner follows the simulated one smoothly.
class RunnerMarkers final : public Component {
    void OnLateUpdate() override;
};
REGISTER_COMPONENT(RunnerMarkers)

void RunnerMarkers::OnLateUpdate() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = TestRoomData::Instance().ShowRunnerMarkers && runner && runner->IsSpawned();
    for (GameObject* mark : Object().Children()) mark->SetActive(isShown);
    if (!isShown) return;
    constexpr float seconds = 0.1f;  // the red line ends where the runner would be after this time
    const Vector3 before{0, 0, -1};  // the markers are drawn in front of the runner's body
    const Vector3 place = runner->Object().Position() + before;
    Object().Find("Ruled")->SetPosition(place);
    Object().Find("Drawn")->SetPosition(runner->EffectTransform().Position() + before);
    Object().Find("Way")->Get<Line>()->Points = {place, place + runner->Velocity() * seconds};
}

}  // namespace Orvanta
