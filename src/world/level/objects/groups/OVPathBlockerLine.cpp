/*
 * Stretches a beam between two points and switches its collider, look and sound with its group.
 */
#include "level/objects/groups/OVPathBlockerLine.h"

#include "collision/Collider.h"
#include "core/Angle.h"
#include "interfaces/Sounds.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(OVPathBlockerLine)

void OVPathBlockerLine::SetConnection(Group group, SignalType signalType, Vector3 start, Vector3 end) {
    const Vector3 beam = end - start, center = start + beam * 0.5f;
    Object().SetPose(center, Quaternion::About({0, 0, 1}, AngleOf(beam.xy())));
    Object().SetLocalScale({beam.Length(), 1, 1});
    _signalType = signalType;
    SetGroup(group);
    // Calls ChangeGroupEvent at once, so the signal type and the group must be set before.
    // _isPlaced follows only afterwards, which keeps these first calls silent.
    RegisterInGroup();
    _isPlaced = true;
}

void OVPathBlockerLine::ChangeGroupEvent(bool isPressed) {
    const bool blocksWhilePressed = _signalType == SignalType::Negative;
    // A positive beam blocks when false == false, that is while released; a negative one when true
    // == true, while pressed.
    const bool blocks = isPressed == blocksWhilePressed;
    Object().Get<BoxCollider>()->SetEnabled(blocks);
    Object().Get<Visual>()->Set("blocks", blocks);
    if (_isPlaced && IsRaceRunning())  // silent between rounds and while a client joins
        Sounds->Play(
            blocks ? _blockOnSoundId : _blockOffSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
