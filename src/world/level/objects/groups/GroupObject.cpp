/*
 * Shows a group's state on the object's models and reports it to the subclass.
 */
#include "level/objects/groups/GroupObject.h"

#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

void GroupObject::RegisterInGroup() {
    constexpr int modelGroups = 100;  // more than the models have colours
    // The remainder is taken before abs, so even the lowest ID can't overflow: -205 gives -5, then
    // 5.
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include))
        visual->Set("group", float(std::abs(_group.ID % modelGroups)));
    // Sets up the released state first. If the group is already pressed, Register then calls
    // SetPressed, and so ChangeGroupEvent again.
    ChangeGroupEvent(_isPressed);
    if (GroupInteractionManager* groups = Groups()) groups->Register(*this);
}

void GroupObject::SetPressed(bool isPressed) {
    if (_isPressed == isPressed) return;
    _isPressed = isPressed;
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include)) {
        visual->Set("pressed", isPressed);
        visual->Restart();
    }
    ChangeGroupEvent(isPressed);
}

}  // namespace Orvanta
