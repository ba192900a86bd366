#pragma once

#include "animation/StateBehaviour.h"

namespace Orvanta {

// Lets a runner in the lobby do something else now and then while he waits: the animator's "IdleIndex" says what.
class LobbyIdleStateMachineBehaviour final : public StateBehaviour {
private:
    void OnStateUpdate(const AnimatorState& state) override;
    void OnStateExit(const AnimatorState& state) override;

    int _idleCount = 1;          // with the plain one
    float _idleTime = 0;         // seconds between two chances
    float _idleChangeRatio = 0;  // how likely he takes one, from 0 to 1
    TEMPLATE_FIELDS(_idleCount, _idleTime, _idleChangeRatio)

    float _elapsedTime = 0;
};

}  // namespace Orvanta
