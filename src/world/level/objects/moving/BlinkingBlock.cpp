#include <algorithm>
#include <cmath>

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A block that is solid and gone in turn, and blinks before each change.
class BlinkingBlock final : public ClockworkObject, public IFromInteractionSave<UserBlinkingBlockSave> {
    enum Mood { On, BlinksOn, Off, BlinksOff };

    void SetUserData(const UserBlinkingBlockSave& save) override {
        _durationOn = ValidDuration(save.DurationOn);
        _durationOff = ValidDuration(save.DurationOff);
    }
    static float ValidDuration(float seconds) {
        constexpr float min = 0.1f, max = 3600;
        return seconds > min ? std::min(seconds, max) : min;  // also for NaN
    }

    void Reset() override { SetMood(On); }
    void Update(float time) override {
        const float cycleDuration = _durationOn + _durationOff;
        const float cycleTime = std::fmod(time, cycleDuration);
        const bool isOn = cycleTime < _durationOn;
        const float untilChange = (isOn ? _durationOn : cycleDuration) - cycleTime;
        const bool blinks = untilChange < _animBlinkTime;
        if (isOn)
            SetMood(blinks ? BlinksOn : On);
        else
            SetMood(blinks ? BlinksOff : Off);
    }
    void SetMood(Mood mood) {
        if (_mood == mood) return;
        _mood = mood;
        const bool isOn = mood == On || mood == BlinksOn;
        Collider& block = *Object().Get<Collider>();
        if (block.Enabled() != isOn) Sounds->Play(_sound, Object(), SameClipPlayType::Skip);
        block.SetEnabled(isOn);
        ShowMood(mood);
    }

    float _animBlinkTime = 1.5f;  // seconds before each change
    int _sound = -1;
    TEMPLATE_FIELDS(_animBlinkTime, _sound)

    float _durationOn = 2, _durationOff = 2;
    Mood _mood = On;
};
REGISTER_COMPONENT(BlinkingBlock)

}  // namespace Orvanta
