#include <numbers>

#include "data/heroes/HeroLevelData.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/wire/WireAbility.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Shows a circle around the hook of the player's wire. The green arcs show where letting go of the wire gives
// the runner a boost.
class WireBoostRange final : public Component {
    void OnLateUpdate() override;
    void DrawArc(std::string_view arcName, float startAngle, float endAngle) const;

    float _radius = 2;
    TEMPLATE_FIELDS(_radius)
};
REGISTER_COMPONENT(WireBoostRange)

void WireBoostRange::OnLateUpdate() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isWanted = runner && runner->IsSpawned() && TestRoomData::Instance().ShowWireBoostRange;
    const WireAbility* wire = isWanted ? runner->Actor()->FindAbility<WireAbility>() : nullptr;
    const bool isShown = wire && wire->WireState == WireStates::HookedWire;
    for (GameObject* arc : Object().Children()) arc->SetActive(isShown);
    if (!isShown) return;

    Object().SetPosition(wire->NetworkedAbilityData->HookedPosition);
    const bool facesLeft = runner->Object().Forward().x < 0;
    Object().SetRotation(Quaternion::FromEuler({0, facesLeft ? 180.f : 0.f, 0}));
    // The runner gets a boost in two arcs around the hook. WireBoostAngle contains the start and the end of
    // the first arc, and then those of the second one.
    const std::vector<float>& angles =
        DataManager::GetHeroLevelData(runner->DataID, runner->Level)->WireBoostAngle;
    constexpr float fullCircle = 360;
    DrawArc("Circle", 0, fullCircle);
    DrawArc("First", angles[0], angles[1]);
    DrawArc("Second", angles[2], angles[3]);
}

// Draws an arc around the hook with the line `arcName`. The angles are in degrees: 0 is on the side behind
// the runner, and 90 is below the hook.
void WireBoostRange::DrawArc(std::string_view arcName, float startAngle, float endAngle) const {
    constexpr int segments = 36;
    constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;
    std::vector<Vector3>& points = Object().Find(arcName)->Get<Line>()->Points;
    points.clear();
    for (int i = 0; i <= segments; ++i) {
        const float angle = std::lerp(startAngle, endAngle, float(i) / segments) * radiansPerDegree;
        points.push_back(Object().ToWorld({-_radius * std::cos(angle), -_radius * std::sin(angle)}));
    }
}

}  // namespace Orvanta
