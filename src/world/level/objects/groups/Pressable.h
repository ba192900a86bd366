#pragma once

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

// What somebody presses by being on it. Its whole group gives way, but it is heard only on the spot.
class Pressable : public GroupObject {
protected:
    // On every peer, so that nobody waits for the sound; the authority's press counts.
    void Press(TickTimer end);
    void Hear();  // the same without an effect

private:
    void ChangeGroupEvent(bool isPressed) override;

    int _onSound = -1, _offSound = -1;
    TEMPLATE_FIELDS(_onSound, _offSound)

    bool _isHeard = false;
    TickTimer _news;  // runs while the group has just changed
};

}  // namespace Orvanta
