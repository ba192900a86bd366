#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/hero/OVHeroController.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Green is where the rules have the player's runner, with a red line for how fast he goes. What is drawn of him, orange, glides
// after it.
class RunnerMarkers final : public Component {
    void OnLateUpdate() override;
};
REGISTER_COMPONENT(RunnerMarkers)

void RunnerMarkers::OnLateUpdate() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = TestRoomData::Instance().ShowRunnerMarkers && runner && runner->IsSpawned();
    for (GameObject* mark : Object().Children()) mark->SetActive(isShown);
    if (!isShown) return;
    constexpr float seconds = 0.1f;  // the red line ends where he would be then
    const Vector3 before{0, 0, -1};  // his body
    const Vector3 place = runner->Object().Position() + before;
    Object().Find("Ruled")->SetPosition(place);
    Object().Find("Drawn")->SetPosition(runner->EffectTransform().Position() + before);
    Object().Find("Way")->Get<Line>()->Points = {place, place + runner->Velocity() * seconds};
}

}  // namespace Orvanta
