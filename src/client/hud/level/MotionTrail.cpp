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

// Leaves fading copies of a model behind it: of the runner to whom this component belongs, or else of the
// model below its object. Models only draw such copies if the computer has a graphics card.
class MotionTrail final : public Component {
    void OnLateUpdate() override;
    void OnDisabled() override {
        if (_ghosts) _ghosts->Clear();
    }
    const Visual* Body() const;
    void LeaveGhost(const Visual& body);

    Asset<Template> _ghost;
    float _exportSpeedDelay = 0.08f;  // seconds between two copies
    float _effectLifeTime = 0.3f;     // seconds until a copy has faded
    bool _ofOwnSpeed = false;         // only for the local player's runner, while it is fast
    TEMPLATE_FIELDS(_ghost, _exportSpeedDelay, _effectLifeTime, _ofOwnSpeed)

    std::optional<InstancePool> _ghosts;
    double _nextCopyTime = 0;
};
REGISTER_COMPONENT(MotionTrail)

void MotionTrail::OnLateUpdate() {
    if (Time().Now() >= _nextCopyTime)
        if (const Visual* body = Body()) LeaveGhost(*body);
    if (!_ghosts) return;
    for (GameObject* ghost : _ghosts->InUse()) {
        Visual* model = ghost->Get<Visual>();
        const float progress = model->Age() / _effectLifeTime;
        progress < 1 ? model->Set("_AfterImage", progress) : ghost->SetActive(false);
    }
}

// Returns the model to copy. Null if the trail is off, or if the model is hidden: the trail would reveal
// where it is.
const Visual* MotionTrail::Body() const {
    const auto* runner = Object().GetInParents<OVHeroController>();
    const Animator* animator = runner ? runner->Object().GetInChildren<Animator>() : nullptr;
    const bool isOwnAndFast = animator && runner->HasInputAuthority() && animator->Get("TrailEffect") > 0;
    if (_ofOwnSpeed && !isOwnAndFast) return nullptr;
    const Visual* model = animator ? animator->Object().Get<Visual>() : Object().GetInChildren<Visual>();
    return model && model->Enabled() ? model : nullptr;
}

void MotionTrail::LeaveGhost(const Visual& body) {
    if (!_ghosts) _ghosts.emplace(_ghost);
    _nextCopyTime = Time().Now() + _exportSpeedDelay;
    GameObject& ghost = _ghosts->Get();
    ghost.SetPose(body.Object().Position(), body.Object().Rotation());
    ghost.SetLocalScale(body.Object().Scale());
    ghost.Get<Visual>()->SetAsset(body.Asset());
    ghost.Get<Visual>()->Set("_AfterImage", 0.01f);
    ghost.SetActive(true);
    const Animator* animator = body.Object().Get<Animator>();
    Animator* pose = ghost.Get<Animator>();
    if (!animator || !pose) return;
    pose->Restart(animator->State().Name, 0, float(std::fmod(animator->State().NormalizedTime, 1)));
    pose->SetEnabled(false);
}

}  // namespace Orvanta
