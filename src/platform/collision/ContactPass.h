#pragma once

#include <vector>

#include "core/Ref.h"

namespace Orvanta {

class Collider;
class Component;
class GameObject;

// Tells colliders whom they met, still touch or left since the last pass. Runs once per tick.
//
// A collider that is switched off is silent from that moment on, even to those who were about to hear of it,
// and leaves in the next pass. One whose object is hidden or destroyed leaves before that returns.
void RunContactPass();

// Who touches whom.
class ContactPass {
public:
    void Run();
    // Everybody leaves the collider, before this returns.
    void Leave(Collider& collider);

private:
    struct Side {
        Collider* collider;
        GameObject* root;    // up to which its object and those above are told
        bool knows = false;  // that they have met
    };
    struct Contact {
        uint64_t order;  // by the age of the older collider, then of the other
        Side sides[2];
        bool lasts = true;
        bool isQuiet = false;  // nobody wants to hear of it until something changes
        bool isOver = false;   // nobody may touch its colliders any more

        friend bool operator<(const Contact& a, const Contact& b) { return a.order < b.order; }
    };
    using Step = void (Component::*)(Collider&);

    static const Component* WholeOf(const GameObject& object);
    static GameObject* RootOf(GameObject& object);
    void FindMeetings();
    void Update();
    void TellOf(size_t contact);
    // Answers whether anybody may want to hear it.
    bool TellSide(size_t contact, int side, Step step);
    static void End(Contact& contact);

    std::vector<Contact> _contacts, _meetings;  // in order
    std::vector<Ref<Component>> _listeners;
    uint32_t _componentsMade = 0;
};

}  // namespace Orvanta
