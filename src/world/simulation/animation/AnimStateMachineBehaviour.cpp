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

void AnimStateMachineBehaviour::OnStateUpdate(const AnimatorState& state) {
    const int loop = int(state.NormalizedTime);
    const bool isNewLoop = loop > _loopCount;
    _loopCount = loop;
    if (isNewLoop)
        for (MotionEffect& effect : _motionEffect)
            if (!effect.OnEnter) effect.Active = false;
    const double clipTime = (state.NormalizedTime - loop) * state.Length;
    for (MotionEffect& effect : _motionEffect)
        if (!effect.OnEnter && !effect.Active && clipTime >= effect.ActiveTime) ActiveEffect(effect);
}

void AnimStateMachineBehaviour::OnStateExit(const AnimatorState&) {
    for (MotionEffect& effect : _motionEffect)
        if (_endsWithState && effect.Shown) effect.Shown->SetActive(false);
}

void AnimStateMachineBehaviour::ActiveEffect(MotionEffect& effect) {
    const auto* agent = Object().GetInParents<Agent>();
    if (!agent || !agent->IsValid()) return;
    const bool isHidden = !agent->IsLocal() && !agent->IsTargetOn();
    if (isHidden || (_onlyOnGround && !agent->IsGrounded())) return;
    GameObject* target =
        effect.TargetTargetName.empty() ? &Object() : Object().Root().FindBelow(effect.TargetTargetName);
    if (!target) return;
    effect.Active = true;
    effect.Shown = ShowEffect(effect.EffectRef, target->Position());
    if (effect.Shown && effect.SetParent) effect.Shown->SetParent(target);
}

}  // namespace Orvanta
