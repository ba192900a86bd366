#pragma once

#include <string>
#include <vector>

#include "animation/StateBehaviour.h"

namespace Orvanta {

// Effects that come with an animation, such as dust at a step. A state of the runner's animator brings it along:
//
//     "behaviours": [{ "type": "AnimStateMachineBehaviour", "onlyOnGround": true, "motionEffect": [
//         { "effectRef": "VP_vfx_movedust", "activeTime": 0.2, "targetTargetName": "Effects" }] }]
//
// Each shows once in every turn of the clip; those of a hidden runner only to himself.
class AnimStateMachineBehaviour final : public StateBehaviour {
    struct MotionEffect {
        std::string EffectRef;
        float ActiveTime = 0;          // seconds into the clip
        std::string TargetTargetName;  // a child of the animated object; that itself if it is empty
        bool SetParent = false;        // moves along with it
        bool OnEnter = false;          // at once, and not again in further turns
        TEMPLATE_FIELDS(EffectRef, ActiveTime, TargetTargetName, SetParent, OnEnter)

        bool Active = false;  // shown in this turn
        Ref<GameObject> Shown;
    };
    void OnStateEnter(const AnimatorState& state) override;
    void OnStateUpdate(const AnimatorState& state) override;
    void OnStateExit(const AnimatorState& state) override;
    void ActiveEffect(MotionEffect& effect);

    std::vector<MotionEffect> _motionEffect;
    bool _onlyOnGround = false;
    bool _endsWithState = false;  // nothing of them stays when the animation is over
    TEMPLATE_FIELDS(_motionEffect, _onlyOnGround, _endsWithState)

    int _loopCount = 0;
};

}  // namespace Orvanta
