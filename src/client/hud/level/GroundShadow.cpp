#include "hud/level/GroundShadow.h"

#include "collision/Queries.h"
#include "core/Angle.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(GroundShadow)

// Returns the angle at which ground with this normal rises to the right, in degrees.
static float SlopeOf(Vector3 normal) {
    const Vector2 alongGround{normal.y, -normal.x};  // the normal, turned clockwise by 90 degrees
    return AngleOf(alongGround);
}

void GroundShadow::OnLateUpdate() {
    constexpr float rayStart = 0.4f;  // cells above the feet, which may be below the ground on a slope
    constexpr float maxDepth = 6;     // cells below the feet; deeper ground gets no shadow
    Visual* runnerModel = Object().GetInChildren<Visual>();
    if (!runnerModel) return;
    const CastHit ground = Raycast(Object().Position() + Vector3::Up() * rayStart, -Vector3::Up(),
        maxDepth + rayStart, LayerMask{Layer("Ground")});
    constexpr float noGround = -1;
    const float groundDepth = ground ? ground.Distance - rayStart : noGround;  // cells below the feet
    runnerModel->Set("ground", groundDepth);
    // If the runner faces left, the model is drawn as a mirror image, so the slope needs the opposite sign.
    const float facing = Object().Forward().x < 0 ? -1.f : 1.f;
    runnerModel->Set("slope", ground ? facing * SlopeOf(ground.Normal) : 0);
}

}  // namespace Orvanta
