#pragma once

#include "level/objects/PlatformObject.h"
#include "level/objects/groups/GroupInteractionManager.h"

namespace Orvanta {

// The base of objects that work together as a group. When the group is pressed or released, all of its
// objects react, on every peer:
//
//     class Trapdoor final : public GroupObject, public IFromInteractionSave<UserTrapdoorSave> {
//         void SetUserData(const UserTrapdoorSave& save) override {
//             SetGroup({Group::E::Switches, save.GroupID});
//         }
//         void ChangeGroupEvent(bool isPressed) override { _floor->SetEnabled(!isPressed); }
//     };
//
// The object's models get the numbers "group", which selects their colour, and "pressed". They restart their
// animations when "pressed" changes.
class GroupObject : public PlatformObject {
public:
    Group GetGroup() const { return _group; }
    void SetPressed(bool isPressed);
    virtual void OnTrigger() {}  // called by GroupInteractionManager::TriggerGroup, on all peers

protected:
    void SetGroup(Group group) { _group = group; }
    void OnPlaced(LevelSpawner&, Vector2Int) override { RegisterInGroup(); }
    void RegisterInGroup();  // called by OnPlaced, and by objects that maps don't place
    // Called once when the object registers, and whenever its group is pressed or released.
    virtual void ChangeGroupEvent(bool /*isPressed*/) {}
    bool IsPressed() const { return _isPressed; }
    // Null if no loaded scene has a GroupInteractionManager.
    static GroupInteractionManager* Groups() { return GroupInteractionManager::Instance->Get(); }

private:
    Group _group;
    bool _isPressed = false;
};

}  // namespace Orvanta
