/*
 * Derives a block's state from the round's time alone, so an update gives the right state even if
 * earlier ones were skipped. Update finds the place in the on-off cycle and picks one of four
 * states, and SetState applies it to the collider, the sound and the model.
 */
#include <algorithm>
#include <cmath>

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A block that disappears and reappears again and again. It blinks before each change.
class BlinkingBlock final : public ClockworkObject, public IFromInteractionSave<UserBlinkingBlockSave> {
    // The model receives these numbers as "objectState". On must stay 0, because ClockworkObject
    // takes 0 as the state shown at first.
    enum State { On, BlinksWhileOn, Off, BlinksWhileOff };

    void SetUserData(const UserBlinkingBlockSave& save) override {
        _durationOn = ValidDuration(save.DurationOn);
        _durationOff = ValidDuration(save.DurationOff);
    }
    static float ValidDuration(float seconds) {
        constexpr float min = 0.1f, max = 3600;
        return seconds > min ? std::min(seconds, max) : min;  // also for NaN
    }

    void Reset() override { SetState(On); }
    void Update(float time) override {
        const float cycleDuration = _durationOn + _durationOff;
        const float cycleTime = std::fmod(time, cycleDuration);
        const bool isOn = cycleTime < _durationOn;
        const float untilChange = (isOn ? _durationOn : cycleDuration) - cycleTime;
        // With 2 seconds on, 2 off and 1.5 of blinking, time 5 gives cycleTime 1: on, 1 second
        // left, so it blinks. A phase shorter than the blink time blinks throughout.
        const bool blinks = untilChange < _animBlinkTime;
        if (isOn)
            SetState(blinks ? BlinksWhileOn : On);
        else
            SetState(blinks ? BlinksWhileOff : Off);
    }
    void SetState(State state) {
        if (_state == state) return;
        _state = state;
        const bool isOn = state == On || state == BlinksWhileOn;
        Collider& block = *Object().Get<Collider>();
        // Compared before the collider is switched, so the start of blinking makes no sound.
        if (block.Enabled() != isOn) Sounds->Play(_sound, Object(), SameClipPlayType::Skip);
        block.SetEnabled(isOn);
        SetModelState(state);
    }

    float _animBlinkTime = 1.5f;  // seconds before each change
    int _sound = -1;
    TEMPLATE_FIELDS(_animBlinkTime, _sound)

    float _durationOn = 2, _durationOff = 2;
    State _state = On;
};
REGISTER_COMPONENT(BlinkingBlock)

}  // namespace Orvanta
