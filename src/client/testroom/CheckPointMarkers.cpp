
#include "core/Angle.h"
#include "match/ranking/CheckPoint.h"
#include "match/ranking/CheckPointManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Shows the next two checkpoints that the player's runner has to pass for the ranking, and an arrow from the
// runner to each.
class CheckPointMarkers final : public Component {
    void OnLateUpdate() override;
    void Show(std::string_view which, const CheckPoint& point, Vector3 from) const;
};
REGISTER_COMPONENT(CheckPointMarkers)

void CheckPointMarkers::OnLateUpdate() {
    const CheckPointManager* ranking = CheckPointManager::Instance->Get();
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = TestRoomData::Instance().ShowCheckpointMarkers && ranking && runner &&
                         runner->IsSpawned() && !ranking->CheckPoints().empty();
    for (GameObject* mark : Object().Children()) mark->SetActive(isShown);
    if (!isShown) return;
    const auto& all = ranking->CheckPoints();
    const size_t next = size_t(int(runner->CheckPointIndex));
    const Vector3 from = runner->EffectTransform().Position();
    Show("Next", *all[next % all.size()], from);
    Show("AfterNext", *all[(next + 1) % all.size()], from);
}

void CheckPointMarkers::Show(std::string_view which, const CheckPoint& point, Vector3 from) const {
    GameObject& area = *Object().Find(which);
    area.SetPosition(point.Center());
    area.SetLocalScale(Vector3::One() * point.Reach());

    GameObject& arrow = *Object().Find(std::string(which) + "Arrow");
    const Vector3 direction = point.Center() - from;
    arrow.SetPosition(from);
    arrow.SetRotation(Quaternion::About({0, 0, 1}, AngleOf(direction.xy())));
}

}  // namespace Orvanta
