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
        _durationOn = Duration(save.DurationOn);
        _durationOff = Duration(save.DurationOff);
    }
    static float Duration(float seconds) { return seconds > 0.1f ? std::min(seconds, 3600.f) : 0.1f; }

    void Rest() override { Change(On); }
    void Work(float time) override {
        const float into = std::fmod(time, _durationOn + _durationOff);
        const bool isOn = into < _durationOn;
        const float left = isOn ? _durationOn - into : _durationOn + _durationOff - into;
        const bool blinks = left < _animBlinkTime;
        Change(isOn ? (blinks ? BlinksOn : On) : (blinks ? BlinksOff : Off));
    }
    void Change(Mood mood) {
        if (std::exchange(_mood, mood) == mood) return;
        const bool isOn = mood == On || mood == BlinksOn;
        Collider& block = *Object().Get<Collider>();
        if (block.Enabled() != isOn) Sounds->Play(_sound, Object(), SameClipPlayType::Skip);
        block.SetEnabled(isOn);
        Look(mood);
    }

    float _animBlinkTime = 1.5f;  // seconds
    int _sound = -1;
    TEMPLATE_FIELDS(_animBlinkTime, _sound)

    float _durationOn = 2, _durationOff = 2;
    Mood _mood = On;
};
REGISTER_COMPONENT(BlinkingBlock)

}  // namespace Orvanta
