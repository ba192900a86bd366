#pragma once

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

// The base class of switches and pressure plates. An agent that touches one of them presses the whole group,
// but only the touched object plays the sound.
class Pressable : public GroupObject {
protected:
    // Presses the group on the authority. Clients call this function too, to play the sound without delay.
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
