#include <cmath>
#include <optional>

#include "animation/Animator.h"
#include "core/Clock.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "show/InstancePool.h"
#include "show/Visual.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Leaves pictures of one's own runner behind him while he is fast. What they look like is up to his model, which only a graphics card
// draws then.
class MotionTrail final : public Component {
    void OnLateUpdate() override;
    void OnDestroyed() override {
        if (_ghosts) _ghosts->Clear();
    }
    void LeaveGhost(const Animator& body);

    Asset<Template> _ghost;
    float _exportSpeedDelay = 0.08f,
          _effectLifeTime = 0.3f;  // seconds from one to the next, and until it is gone
    TEMPLATE_FIELDS(_ghost, _exportSpeedDelay, _effectLifeTime)

    std::optional<InstancePool> _ghosts;
    double _next = 0;
};
REGISTER_COMPONENT(MotionTrail)

void MotionTrail::OnLateUpdate() {
    const auto* runner = Object().GetInParents<OVHeroController>();
    const Animator* body =
        runner && runner->HasInputAuthority() ? Object().GetInChildren<Animator>() : nullptr;
    if (body && body->Get("TrailEffect") > 0 && Time().Now() >= _next) LeaveGhost(*body);
    if (!_ghosts) return;
    for (GameObject* ghost : _ghosts->InUse()) {
        Visual* look = ghost->Get<Visual>();
        const float share = look->Age() / _effectLifeTime;
        share < 1 ? look->Set("_AfterImage", share) : ghost->SetActive(false);
    }
}

void MotionTrail::LeaveGhost(const Animator& body) {
    const Visual* look = body.Object().Get<Visual>();
    if (!look || !look->Enabled()) return;  // nobody may see where he is
    if (!_ghosts) _ghosts.emplace(_ghost);
    _next = Time().Now() + _exportSpeedDelay;
    GameObject& ghost = _ghosts->Get();
    ghost.SetPose(body.Object().Position(), body.Object().Rotation());
    ghost.SetLocalScale(body.Object().Scale());
    ghost.Get<Visual>()->SetAsset(look->Asset());
    ghost.Get<Visual>()->Set("_AfterImage", 0.01f);
    ghost.SetActive(true);
    Animator* pose = ghost.Get<Animator>();
    pose->Restart(body.State().Name, 0, float(std::fmod(body.State().NormalizedTime, 1)));
    pose->SetEnabled(false);
}

}  // namespace Orvanta
