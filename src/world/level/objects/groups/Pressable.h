#pragma once

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

// The base of switches and plates. Pressing one of them presses its whole group, but only the one that was
// touched plays the sound.
class Pressable : public GroupObject {
protected:
    // Called on every peer, so that the sound is played at once. Only the authority presses the group.
    void Press(TickTimer releaseTimer);
    void PlayPressSound();  // plays the sound without pressing the group

private:
    void ChangeGroupEvent(bool isPressed) override;

    int _onSound = -1, _offSound = -1;
    TEMPLATE_FIELDS(_onSound, _offSound)

    bool _hasPlayedPressSound = false;
    TickTimer _groupChangeTimer;  // runs for a moment after each change of the group
};

}  // namespace Orvanta
