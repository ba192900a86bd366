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
    constexpr float longest = 3600;
    _countDownDuration = std::clamp(save.Duration, 0.f, longest);
    _respawnDuration = std::clamp(save.RespawnTime, 0.f, longest);
    Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
}

void TouchDropBlock::OnTriggerStay(Collider& other) {
    const Agent* agent = AgentOf(other);
    if (agent && IsMovedHere(*agent) && _mood == Idle) SetOff();
}

void TouchDropBlock::Work(float) {
    const std::optional<float> since = SinceSetOff();
    if (!since) return Change(Idle);
    if (*since < _countDownDuration) {
        Change(Warns);
        Warn(*since);
    } else if (*since < _countDownDuration + _respawnDuration) {
        Change(Dropped);
    } else {
        Change(Idle);
        CallOff();
    }
}

void TouchDropBlock::Change(Mood mood) {
    if (std::exchange(_mood, mood) == mood) return;
    _warnings = 0;
    SolidOf(Object())->SetEnabled(mood != Dropped);
    Object().Find("Model")->SetActive(mood != Dropped);
    if (mood == Dropped) {
        ShowEffect(_effect, Object().Position());
        Sounds->Play(_explosionSoundId, Object().Position(), SameClipPlayType::MultiPlay);
    }
    Look(mood);
}

// Plays the warning sounds at equal intervals. The last two intervals are silent, then the block breaks.
void TouchDropBlock::Warn(float time) {
    const float interval = _countDownDuration / float(_warningCount + 1);
    if (_warnings >= _warningCount || time < float(_warnings) * interval) return;
    ++_warnings;
    Sounds->Play(_warningSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
