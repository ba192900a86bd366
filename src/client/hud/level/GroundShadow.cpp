#include "hud/level/GroundShadow.h"

#include "collision/Queries.h"
#include "core/Angle.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(GroundShadow)

void GroundShadow::OnLateUpdate() {
    constexpr float rayStart = 0.4f, maxDepth = 6;  // on a slope, the runner's feet may be below the ground
    Visual* model = Object().GetInChildren<Visual>();
    if (!model) return;
    const CastHit ground = Raycast(Object().Position() + Vector3::Up() * rayStart, -Vector3::Up(),
        maxDepth + rayStart, LayerMask{Layer("Ground")});
    model->Set("ground", ground ? ground.Distance - rayStart : -1);
    // The model is always drawn facing right, and mirrored if the runner faces left.
    const float ahead = Object().Forward().x < 0 ? -1.f : 1.f;
    model->Set("slope", ground ? -ahead * AngleOf({ground.Normal.y, ground.Normal.x}) : 0);
}

}  // namespace Orvanta
