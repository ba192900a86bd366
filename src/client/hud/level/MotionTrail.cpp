#include <algorithm>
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

// Leaves ghosts behind a moving model: copies of the model that fade. If this component belongs to a runner,
// the ghosts are copies of the runner's model. Otherwise, they are copies of the model below the component's
// object. Ghosts are only drawn if the graphics quality is at least High.
class MotionTrail final : public Component {
    void OnLateUpdate() override;
    void OnDisabled() override {
        if (_ghostPool) _ghostPool->Clear();
    }
    const Visual* FindModel() const;
    void LeaveGhost(const Visual& model);
    void FadeGhosts();

    Asset<Template> _ghost;
    float _ghostInterval = 0.08f;  // seconds between two ghosts
    float _ghostLifeTime = 0.3f;   // seconds until a ghost has faded
    bool _ofOwnSpeed = false;      // leaves ghosts only behind the local player's runner, while it is fast
    TEMPLATE_FIELDS(_ghost, _ghostInterval, _ghostLifeTime, _ofOwnSpeed)

    std::optional<InstancePool> _ghostPool;  // contains copies of _ghost
    double _nextGhostTime = 0;
};
REGISTER_COMPONENT(MotionTrail)

void MotionTrail::OnLateUpdate() {
    if (Time().Now() >= _nextGhostTime)
        if (const Visual* model = FindModel()) LeaveGhost(*model);
    if (_ghostPool) FadeGhosts();
}

void MotionTrail::FadeGhosts() {
    for (GameObject* ghost : _ghostPool->InUse()) {
        Visual* ghostModel = ghost->Get<Visual>();
        const float progress = ghostModel->Age() / _ghostLifeTime;
        constexpr float minProgress = 0.01f;  // 0 would draw the ghost like a normal model
        if (progress < 1)
            ghostModel->Set("_AfterImage", std::max(progress, minProgress));
        else
            ghost->SetActive(false);
    }
}

// Returns the model to copy. Null while the trail is off. Also null while the model is hidden, because ghosts
// would show where it is.
const Visual* MotionTrail::FindModel() const {
    const auto* runner = Object().GetInParents<OVHeroController>();
    const Animator* animator = runner ? runner->Object().GetInChildren<Animator>() : nullptr;
    const bool isOwnAndFast = animator && runner->HasInputAuthority() && animator->Get("TrailEffect") > 0;
    if (_ofOwnSpeed && !isOwnAndFast) return nullptr;
    const Visual* model = animator ? animator->Object().Get<Visual>() : Object().GetInChildren<Visual>();
    return model && model->Enabled() ? model : nullptr;
}

void MotionTrail::LeaveGhost(const Visual& model) {
    if (!_ghostPool) _ghostPool.emplace(_ghost);  // the template of all ghosts
    _nextGhostTime = Time().Now() + _ghostInterval;
    GameObject& ghost = _ghostPool->Get();
    ghost.SetPose(model.Object().Position(), model.Object().Rotation());
    ghost.SetLocalScale(model.Object().Scale());
    ghost.Get<Visual>()->SetAsset(model.Asset());
    ghost.SetActive(true);

    // Freezes the ghost in the current pose of the model.
    const Animator* animator = model.Object().Get<Animator>();
    Animator* ghostAnimator = ghost.Get<Animator>();
    if (!animator || !ghostAnimator) return;
    const float timeInCycle = float(std::fmod(animator->State().NormalizedTime, 1));
    constexpr size_t baseLayer = 0;
    ghostAnimator->Restart(animator->State().Name, baseLayer, timeInCycle);
    ghostAnimator->SetEnabled(false);
}

}  // namespace Orvanta
