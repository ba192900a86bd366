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
        SetGroup({Group::E::Switches, save.GroupID});
        _signalType = save.SignalType;
        ShowWallArm();
    }
    void ShowWallArm() const;
    void ConnectTo(GameObject& end) override;

    Asset<Template> _line;
    TEMPLATE_FIELDS(_line)

    SignalType _signalType = SignalType::Positive;
};
REGISTER_COMPONENT(OVPathBlockerPoint)

// Shows an arm that holds on to the wall beside the point, unless there are walls on both sides or none.
void OVPathBlockerPoint::ShowWallArm() const {
    constexpr float radius = 0.25f;
    const Vector3 position = Object().Position();
    const bool hasLeftWall = CheckCircle(position - Vector3::Right(), radius, "Ground");
    const bool hasRightWall = CheckCircle(position + Vector3::Right(), radius, "Ground");
    const int side = int(hasRightWall) - int(hasLeftWall);  // 1 to the right, -1 to the left, 0 for no arm
    Object().GetInChildren<Visual>()->Set("side", float(side));
}

void OVPathBlockerPoint::ConnectTo(GameObject& end) {
    const Vector3 start = Object().Position();
    const float length = (end.Position() - start).Length();
    if (length == 0 || !IsLength(length)) return;
    GameObject& line = _line->Create(&Object());
    line.Get<OVPathBlockerLine>()->SetConnection(GetGroup(), _signalType, start, end.Position());
}

}  // namespace Orvanta
