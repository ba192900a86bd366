#include "level/objects/groups/OVPathBlockerLine.h"

#include "collision/Collider.h"
#include "core/Angle.h"
#include "interfaces/Sounds.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(OVPathBlockerLine)

void OVPathBlockerLine::SetConnection(Group group, SignalType signalType, Vector3 start, Vector3 end) {
    const Vector3 way = end - start;
    Object().SetPose(start + way * 0.5f, Quaternion::About({0, 0, 1}, AngleOf(way.xy())));
    Object().SetLocalScale({way.Length(), 1, 1});
    _signalType = signalType;
    Join(group);
    TakePart();
    _isPlaced = true;
}

void OVPathBlockerLine::ChangeGroupEvent(bool isPressed) {
    const bool blocks = isPressed == (_signalType == SignalType::Negative);
    Object().Get<BoxCollider>()->SetEnabled(blocks);
    Object().Get<Visual>()->Set("blocks", blocks);
    if (_isPlaced && IsRunning())  // silent between rounds and while a client joins
        Sounds->Play(
            blocks ? _blockOnSoundId : _blockOffSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
