
#include "core/Angle.h"
#include "match/ranking/CheckPoint.h"
#include "match/ranking/CheckPointManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Marks the next two checkpoints of the player's runner, and shows an arrow from the runner to each of them.
class CheckPointMarkers final : public Component {
    void OnLateUpdate() override;
    void ShowAreaAndArrow(std::string_view markerName, const CheckPoint& point, Vector3 runnerPosition) const;
};
REGISTER_COMPONENT(CheckPointMarkers)

void CheckPointMarkers::OnLateUpdate() {
    const CheckPointManager* manager = CheckPointManager::Instance->Get();
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = TestRoomData::Instance().ShowCheckpointMarkers && manager && runner &&
                         runner->IsSpawned() && !manager->CheckPoints().empty();
    for (GameObject* marker : Object().Children()) marker->SetActive(isShown);
    if (!isShown) return;
    const auto& checkPoints = manager->CheckPoints();
    const auto nextIndex = size_t(runner->CheckPointIndex.Get());         // of the checkpoint to reach next
    const Vector3 runnerPosition = runner->EffectTransform().Position();  // where the runner is drawn
    // After the last checkpoint of a lap, the first one follows.
    ShowAreaAndArrow("Next", *checkPoints[nextIndex % checkPoints.size()], runnerPosition);
    ShowAreaAndArrow("AfterNext", *checkPoints[(nextIndex + 1) % checkPoints.size()], runnerPosition);
}

void CheckPointMarkers::ShowAreaAndArrow(
    std::string_view markerName, const CheckPoint& point, Vector3 runnerPosition) const {
    GameObject& area = *Object().Find(markerName);
    area.SetPosition(point.Center());
    area.SetLocalScale(Vector3::One() * point.Reach());

    GameObject& arrow = *Object().Find(std::string(markerName) + "Arrow");
    const Vector3 direction = point.Center() - runnerPosition;
    arrow.SetPosition(runnerPosition);
    arrow.SetRotation(Quaternion::About({0, 0, 1}, AngleOf(direction.xy())));
}

}  // namespace Orvanta
