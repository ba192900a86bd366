#pragma once

#include "animation/StateBehaviour.h"

namespace Orvanta {

// Plays a different idle animation now and then for a runner in the lobby, by setting the animator's
// "IdleIndex".
class LobbyIdleStateMachineBehaviour final : public StateBehaviour {
private:
    void OnStateUpdate(const AnimatorState& state) override;
    void OnStateExit(const AnimatorState& state) override;

    int _idleCount = 1;          // number of idle animations, including the default one
    float _idleTime = 0;         // seconds between two possible changes
    float _idleChangeRatio = 0;  // probability of a change, from 0 to 1
    TEMPLATE_FIELDS(_idleCount, _idleTime, _idleChangeRatio)

    float _elapsedTime = 0;
};

}  // namespace Orvanta
