#pragma once

#include <vector>

#include "core/Ref.h"

namespace Orvanta {

class Collider;
class Component;
class GameObject;

// Tells colliders whom they met, still touch or left since the last pass, and resumes the tasks that wait for it.
// Runs once per tick.
void RunContactPass();

// Tells now whom somebody met and left who has just been teleported, and not only at the end of the tick.
void RefreshContacts();

// Who touches whom.
class ContactPass {
public:
    enum class Tell { All, Changes };
    void Run(Tell what);
    // Everybody leaves the collider, before this returns.
    void Leave(Collider& collider);

private:
    struct Side {
        Collider* collider;
        GameObject* root;    // of what it is a part of
        bool knows = false;  // that they have met
    };
    struct Contact {
        uint64_t order;  // by the age of the older collider, then of the other
        Side sides[2];
        bool lasts = true;
        bool isEarly = false;  // told before the tick's pass, which has nothing to add
        bool isOver = false;   // nobody may touch its colliders any more
    };
    using Step = void (Component::*)(Collider&);

    void FindMeetings();
    void Update();
    void TellOf(size_t contact, Tell what);
    void TellSide(size_t contact, int side, Step step);
    static void End(Contact& contact);

    std::vector<Contact> _contacts, _before, _meetings;
    std::vector<Ref<Component>> _listeners;
    int _telling = 0;
    bool _again = false;
};

}  // namespace Orvanta
