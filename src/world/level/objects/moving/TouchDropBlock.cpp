/*
 * Runs a block through warning, breaking and returning. A touch starts the action, Update derives
 * the state from the time since then, and SetState applies the collider, model, sound and effect
 * changes that belong to a new state.
 */
#include "level/objects/moving/TouchDropBlock.h"

#include <algorithm>

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/objects/moving/Riders.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(TouchDropBlock)

void TouchDropBlock::SetUserData(const UserTouchDropBlockSave& save) {
    constexpr float maxDuration = 3600;
    _countDownDuration = std::clamp(save.Duration, 0.f, maxDuration);
    _respawnDuration = std::clamp(save.RespawnTime, 0.f, maxDuration);
    Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
}

void TouchDropBlock::OnTriggerStay(Collider& other) {
    const Agent* agent = AgentOf(other);
    // Once Update has left Idle, further touches don't restart the countdown.
    if (agent && IsSimulatedHere(*agent) && _state == Idle) StartAction();
}

void TouchDropBlock::Update(float) {
    const std::optional<float> timeSinceTouch = ActionTime();
    if (!timeSinceTouch) return SetState(Idle);
    // With both durations at 2 seconds, the block warns until 2, is broken until 4 and then
    // returns. A countdown of 0 skips the warning.
    if (*timeSinceTouch < _countDownDuration) {
        SetState(Warns);
        PlayWarningSounds(*timeSinceTouch);
    } else if (*timeSinceTouch < _countDownDuration + _respawnDuration) {
        SetState(Broken);
    } else {
        SetState(Idle);
        EndAction();
    }
}

void TouchDropBlock::SetState(State state) {
    // Update calls this with the same state again and again. Without this exit, _playedWarnings
    // would be reset each time and the first warning would repeat.
    if (_state == state) return;
    _state = state;
    _playedWarnings = 0;
    const bool isBroken = state == Broken;
    FindSolid(Object())->SetEnabled(!isBroken);
    Object().Find("Model")->SetActive(!isBroken);
    if (isBroken) {
        ShowEffect(_effect, Object().Position());
        Sounds->Play(_explosionSoundId, Object().Position(), SameClipPlayType::MultiPlay);
    }
    SetModelState(state);
}

// Plays the warning sounds at equal intervals, beginning at the start of the countdown. For example, three
// sounds in a countdown of four seconds are played after 0, 1 and 2 seconds.
void TouchDropBlock::PlayWarningSounds(float timeSinceTouch) {
    const float interval = _countDownDuration / float(_warningCount + 1);
    const float nextWarningTime = float(_playedWarnings) * interval;
    // At most one sound is played per call, so overdue sounds follow one by one in later updates.
    if (_playedWarnings >= _warningCount || timeSinceTouch < nextWarningTime) return;
    ++_playedWarnings;
    Sounds->Play(_warningSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
