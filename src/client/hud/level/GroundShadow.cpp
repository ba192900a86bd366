#include "hud/level/GroundShadow.h"

#include "collision/Queries.h"
#include "core/Angle.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(GroundShadow)

void GroundShadow::OnLateUpdate() {
    constexpr float rayStart = 0.4f;  // cells above the feet, which may be below the ground on a slope
    constexpr float maxDepth = 6;     // cells below the feet; deeper ground gets no shadow
    Visual* model = Object().GetInChildren<Visual>();
    if (!model) return;
    const CastHit ground = Raycast(Object().Position() + Vector3::Up() * rayStart, -Vector3::Up(),
        maxDepth + rayStart, LayerMask{Layer("Ground")});
    constexpr float noGround = -1;
    model->Set("ground", ground ? ground.Distance - rayStart : noGround);
    // The slope is the angle between the ground's normal and the vertical. If the runner faces left, the
    // model is drawn as a mirror image, so the slope needs the opposite sign.
    const float facing = Object().Forward().x < 0 ? -1.f : 1.f;
    model->Set("slope", ground ? -facing * AngleOf({ground.Normal.y, ground.Normal.x}) : 0);
}

}  // namespace Orvanta
