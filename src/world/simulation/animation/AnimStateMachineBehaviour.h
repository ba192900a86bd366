#pragma once

#include <string>
#include <vector>

#include "animation/StateBehaviour.h"

namespace Orvanta {

// Shows effects during an animation, such as dust at a step. Add this behaviour to a state in the animator's
// definition:
//
//     "behaviours": [{ "type": "AnimStateMachineBehaviour", "onlyOnGround": true, "motionEffect": [
//         { "effectRef": "VP_vfx_movedust", "activeTime": 0.2, "targetTargetName": "Effects" }] }]
//
// Each effect is shown once per loop of the clip. If a runner has the buff Stealth, only the runner's own
// player sees the effects.
class AnimStateMachineBehaviour final : public StateBehaviour {
    struct MotionEffect {
        std::string EffectRef;
        float ActiveTime = 0;          // seconds into the clip
        std::string TargetTargetName;  // child of the root object; empty: the animated object
        bool SetParent = false;        // moves with the target
        bool OnEnter = false;          // when the state begins, instead of in each loop
        TEMPLATE_FIELDS(EffectRef, ActiveTime, TargetTargetName, SetParent, OnEnter)

        bool Active = false;  // shown in this loop
        Ref<GameObject> Shown;
    };
    void OnStateEnter(const AnimatorState& state) override;
    void OnStateUpdate(const AnimatorState& state) override;
    void OnStateExit(const AnimatorState& state) override;
    void ActiveEffect(MotionEffect& effect);

    std::vector<MotionEffect> _motionEffect;
    bool _onlyOnGround = false;
    bool _endsWithState = false;  // the effects are hidden when the state ends
    TEMPLATE_FIELDS(_motionEffect, _onlyOnGround, _endsWithState)

    int _loopCount = 0;
};

}  // namespace Orvanta
