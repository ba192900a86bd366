#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"

namespace Orvanta {

// A block that breaks some time after an agent has touched it or a runner's wire has caught it. The block
// returns later.
class TouchDropBlock final : public ClockworkObject, public IFromInteractionSave<UserTouchDropBlockSave> {
public:
    void StartDrop() { StartAction(); }

private:
    enum State { Idle, Warns, Broken };

    void SetUserData(const UserTouchDropBlockSave& save) override;
    void OnTriggerStay(Collider& other) override;
    void Reset() override { SetState(Idle); }
    void Update(float time) override;
    void SetState(State state);
    void PlayWarningSounds(float timeSinceTouch);

    int _warningCount = 4;
    int _warningSoundId = -1, _explosionSoundId = -1;
    std::string _effect;  // shown when the block breaks
    TEMPLATE_FIELDS(_warningCount, _warningSoundId, _explosionSoundId, _effect)

    float _countDownDuration = 2, _respawnDuration = 2;  // seconds
    State _state = Idle;
    int _playedWarnings = 0;
};

}  // namespace Orvanta
