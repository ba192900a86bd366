#include "level/objects/groups/Pressable.h"

#include "interfaces/Sounds.h"
#include "objects/GameObject.h"

namespace Orvanta {

void Pressable::Press(TickTimer releaseTimer) {
    if (!IsRaceRunning() || !Groups()) return;
    PlayPressSound();
    Groups()->Press(GetGroup(), releaseTimer);
}

// Plays the sound of a press, unless the group was pressed already.
void Pressable::PlayPressSound() {
    // The authority can report this press to a client shortly before the runner reaches the switch there. So
    // a group that has only just changed doesn't count as pressed before.
    const bool wasPressedBefore = IsPressed() && _groupChangeTimer.ExpiredOrNotRunning();
    if (!IsRaceRunning() || wasPressedBefore || _hasPlayedPressSound) return;
    _hasPlayedPressSound = true;
    Sounds->Play(_onSound, Object().Position(), SameClipPlayType::MultiPlay);
}

void Pressable::ChangeGroupEvent(bool isPressed) {
    constexpr float maxDelay = 0.2f;  // seconds from the group's change to the runner's arrival
    _groupChangeTimer = TickTimer::FromSeconds(maxDelay);
    if (isPressed) return;
    if (_hasPlayedPressSound && IsRaceRunning())
        Sounds->Play(_offSound, Object().Position(), SameClipPlayType::MultiPlay);
    _hasPlayedPressSound = false;
}

}  // namespace Orvanta
