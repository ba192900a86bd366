#include "simulation/animation/LobbyIdleStateMachineBehaviour.h"

#include "animation/Animator.h"
#include "core/Clock.h"
#include "core/Random.h"

namespace Orvanta {

REGISTER_COMPONENT(LobbyIdleStateMachineBehaviour)

void LobbyIdleStateMachineBehaviour::OnStateUpdate(const AnimatorState&) {
    _elapsedTime += Time().Delta();
    if (_elapsedTime < _idleTime) return;
    _elapsedTime = 0;
    if (LocalRandom().Chance(_idleChangeRatio))
        GetAnimator().Set("IdleIndex", float(LocalRandom().Int(1, _idleCount)));
}

void LobbyIdleStateMachineBehaviour::OnStateExit(const AnimatorState&) {
    GetAnimator().Set("IdleIndex", 0);
    _elapsedTime = -_idleTime;  // doubles the time until the first change in the next idle state
}

}  // namespace Orvanta
