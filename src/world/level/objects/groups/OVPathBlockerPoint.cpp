#include "collision/Queries.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/groups/GroupObject.h"
#include "level/objects/groups/OVPathBlockerLine.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "show/Visual.h"

namespace Orvanta {

// One end of a barrier. The map connects it to other ends, and a beam leads to each of them.
class OVPathBlockerPoint final : public GroupObject, public IFromInteractionSave<UserPathBlockerSave> {
    void SetUserData(const UserPathBlockerSave& save) override {
        Join({Group::E::Switches, save.GroupID});
        _signalType = save.SignalType;
        HoldOnToGround();
    }
    void HoldOnToGround() const;
    void ConnectTo(GameObject& end) override;

    Asset<Template> _line;
    TEMPLATE_FIELDS(_line)

    SignalType _signalType = SignalType::Positive;
};
REGISTER_COMPONENT(OVPathBlockerPoint)

// Shows an arm that holds on to the wall beside the point, unless there are walls on both sides or none.
void OVPathBlockerPoint::HoldOnToGround() const {
    constexpr float radius = 0.25f;
    const Vector3 place = Object().Position();
    const bool left = CheckCircle(place - Vector3::Right(), radius, "Ground");
    const bool right = CheckCircle(place + Vector3::Right(), radius, "Ground");
    Object().GetInChildren<Visual>()->Set("side", float(right) - float(left));
}

void OVPathBlockerPoint::ConnectTo(GameObject& end) {
    const Vector3 place = Object().Position();
    const float length = (end.Position() - place).Length();
    if (length == 0 || !IsLength(length)) return;
    GameObject& line = _line->Create(&Object());
    line.Get<OVPathBlockerLine>()->SetConnection(GetGroup(), _signalType, place, end.Position());
}

}  // namespace Orvanta
