
#include "collision/Collider.h"
#include "collision/Queries.h"
#include "core/Angle.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/groups/GroupObject.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "show/Visual.h"

namespace Orvanta {

// One end of a barrier. From the one that leads to another a beam goes there, and stops everybody until its group is
// pressed; a negative one only while it is pressed.
class OVPathBlockerPoint final : public GroupObject, public IFromInteractionSave<UserPathBlockerSave> {
    void SetUserData(const UserPathBlockerSave& save) override {
        Join({Group::E::Switches, save.GroupID});
        _signalType = save.SignalType;
        HoldOnToGround();
    }
    void HoldOnToGround() const;
    void ConnectTo(GameObject& end) override;
    void ChangeGroupEvent(bool isPressed) override;

    Ref<BoxCollider> _line;  // a cell long, and inactive if it leads nowhere
    int _blockOnSoundId = -1, _blockOffSoundId = -1;
    TEMPLATE_FIELDS(_line, _blockOnSoundId, _blockOffSoundId)

    SignalType _signalType = SignalType::Positive;
};
REGISTER_COMPONENT(OVPathBlockerPoint)

// By an arm to the wall beside it, unless there is one on either side, or none.
void OVPathBlockerPoint::HoldOnToGround() const {
    constexpr float radius = 0.25f;
    const Vector3 place = Object().Position();
    const bool left = CheckCircle(place - Vector3::Right(), radius, "Ground");
    const bool right = CheckCircle(place + Vector3::Right(), radius, "Ground");
    Object().GetInChildren<Visual>()->Set("side", float(right) - float(left));
}

void OVPathBlockerPoint::ConnectTo(GameObject& end) {
    const Vector3 way = end.Position() - Object().Position();
    const float length = way.Length();
    if (length == 0 || !IsLength(length)) return;
    GameObject& line = _line->Object();
    line.SetPose(Object().Position() + way * 0.5f, Quaternion::About({0, 0, 1}, AngleOf(way.xy())));
    line.SetLocalScale({length, 1, 1});
    line.SetActive(true);
}

void OVPathBlockerPoint::ChangeGroupEvent(bool isPressed) {
    const bool blocks = isPressed == (_signalType == SignalType::Negative);
    _line->SetEnabled(blocks);
    _line->Object().Get<Visual>()->Set("blocks", blocks);
    if (_line->Object().Active() && IsRunning())  // a new round begins in silence
        Sounds->Play(
            blocks ? _blockOnSoundId : _blockOffSoundId, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
