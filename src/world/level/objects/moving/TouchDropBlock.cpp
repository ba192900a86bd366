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
    if (agent && IsSimulatedHere(*agent) && _mood == Idle) StartAction();
}

void TouchDropBlock::Update(float) {
    const std::optional<float> actionTime = ActionTime();
    if (!actionTime) return SetMood(Idle);
    if (*actionTime < _countDownDuration) {
        SetMood(Warns);
        PlayWarningSounds(*actionTime);
    } else if (*actionTime < _countDownDuration + _respawnDuration) {
        SetMood(Broken);
    } else {
        SetMood(Idle);
        EndAction();
    }
}

void TouchDropBlock::SetMood(Mood mood) {
    if (_mood == mood) return;
    _mood = mood;
    _playedWarnings = 0;
    const bool isBroken = mood == Broken;
    FindSolid(Object())->SetEnabled(!isBroken);
    Object().Find("Model")->SetActive(!isBroken);
    if (isBroken) {
        ShowEffect(_effect, Object().Position());
        Sounds->Play(_explosionSoundId, Object().Position(), SameClipPlayType::MultiPlay);
    }
    ShowMood(mood);
}

// Plays the warning sounds at equal intervals, the first one at once. The block breaks two intervals after
// the last sound.
void TouchDropBlock::PlayWarningSounds(float actionTime) {
    const float interval = _countDownDuration / float(_warningCount + 1);
    const float nextWarningTime = float(_playedWarnings) * interval;
    if (_playedWarnings >= _warningCount || actionTime < nextWarningTime) return;
    ++_playedWarnings;
    Sounds->Play(_warningSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
