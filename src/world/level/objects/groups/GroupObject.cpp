#include "level/objects/groups/GroupObject.h"

#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

void GroupObject::TakePart() {
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include))
        visual->Set("group", float(std::abs(_group.ID % 100)));
    ChangeGroupEvent(false);
    if (GroupInteractionManager* groups = Groups()) groups->Add(*this);
}

void GroupObject::SetPressed(bool isPressed) {
    if (std::exchange(_isPressed, isPressed) == isPressed) return;
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include)) {
        visual->Set("pressed", isPressed);
        visual->Restart();
    }
    ChangeGroupEvent(isPressed);
}

}  // namespace Orvanta
