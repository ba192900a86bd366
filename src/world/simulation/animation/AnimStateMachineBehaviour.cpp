#include "simulation/animation/AnimStateMachineBehaviour.h"

#include <cmath>

#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(AnimStateMachineBehaviour)

void AnimStateMachineBehaviour::OnStateEnter(const AnimatorState&) {
    _loopCount = 0;
    for (MotionEffect& effect : _motionEffect) {
        effect.Active = false;
        if (effect.OnEnter) ActiveEffect(effect);
    }
}

// Shows each effect when the clip has reached the effect's time, once per loop of the clip.
void AnimStateMachineBehaviour::OnStateUpdate(const AnimatorState& state) {
    const int loop = int(state.NormalizedTime);
    const bool isNewLoop = loop > _loopCount;
    _loopCount = loop;
    const double clipTime = (state.NormalizedTime - loop) * state.Length;
    for (MotionEffect& effect : _motionEffect) {
        if (effect.OnEnter) continue;  // was shown by OnStateEnter
        if (isNewLoop) effect.Active = false;
        const bool wasShownInLoop = effect.Active;
        if (!wasShownInLoop && clipTime >= effect.ActiveTime) ActiveEffect(effect);  // also sets Active
    }
}

void AnimStateMachineBehaviour::OnStateExit(const AnimatorState&) {
    for (MotionEffect& effect : _motionEffect)
        if (_endsWithState && effect.Shown) effect.Shown->SetActive(false);
}

// Shows an effect at its target object, and marks it as Active. Does nothing if the agent is hidden from this
// player, or if the agent is in the air and _onlyOnGround is set.
void AnimStateMachineBehaviour::ActiveEffect(MotionEffect& effect) {
    const auto* agent = Object().GetInParents<Agent>();
    if (!agent || !agent->IsValid()) return;
    const bool isHidden = !agent->IsLocal() && !agent->IsTargetOn();  // by the buff Stealth
    const bool lacksGround = _onlyOnGround && !agent->IsGrounded();
    if (isHidden || lacksGround) return;
    const std::string& targetName = effect.TargetTargetName;
    GameObject* target = targetName.empty() ? &Object() : Object().Root().FindBelow(targetName);
    if (!target) return;
    effect.Active = true;
    effect.Shown = ShowEffect(effect.EffectRef, target->Position());
    const bool movesWithTarget = effect.SetParent;
    if (effect.Shown && movesWithTarget) effect.Shown->SetParent(target);
}

}  // namespace Orvanta
