#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

// The beam between the two ends of a barrier. With SignalType::Positive, pressing the beam's group opens the
// way. With SignalType::Negative, the beam only blocks the way while the group is pressed.
class OVPathBlockerLine final : public GroupObject {
public:
    // Places the beam between two points and adds it to the group.
    void SetConnection(Group group, SignalType signalType, Vector3 start, Vector3 end);

private:
    void ChangeGroupEvent(bool isPressed) override;

    int _blockOnSoundId = -1, _blockOffSoundId = -1;
    TEMPLATE_FIELDS(_blockOnSoundId, _blockOffSoundId)

    SignalType _signalType = SignalType::Positive;
    bool _isPlaced = false;
};

}  // namespace Orvanta
