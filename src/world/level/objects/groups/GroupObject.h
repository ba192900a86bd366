#pragma once

#include "level/objects/PlatformObject.h"
#include "level/objects/groups/GroupInteractionManager.h"

namespace Orvanta {

// A thing of a level that works together with others. What one of them does, all of its group do, on every peer:
//
//     class Trapdoor final : public GroupObject, public IFromInteractionSave<UserTrapdoorSave> {
//         void SetUserData(const UserTrapdoorSave& save) override { Join({Group::E::Switches, save.GroupID}); }
//         void ChangeGroupEvent(bool isPressed) override { _floor->SetEnabled(!isPressed); }
//     };
//
// Its models may have the numbers "group", which tells them their color, and "pressed". Their time begins anew whenever that
// changes.
class GroupObject : public PlatformObject {
public:
    Group GetGroup() const { return _group; }
    void SetPressed(bool isPressed);
    virtual void OnTrigger() {}  // somebody calls TriggerGroup

protected:
    void Join(Group group) { _group = group; }
    void OnPlaced(LevelSpawner&, Vector2Int) override { TakePart(); }
    void TakePart();  // in what the group does; those that no map places say so themselves
    // Once when it is placed, and whenever the group is pressed or released.
    virtual void ChangeGroupEvent(bool /*isPressed*/) {}
    bool IsPressed() const { return _isPressed; }
    // None outside of a race.
    static GroupInteractionManager* Groups() { return GroupInteractionManager::Instance->Get(); }

private:
    Group _group;
    bool _isPressed = false;
};

}  // namespace Orvanta
