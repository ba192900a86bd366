#pragma once

#include <vector>

#include "core/Ref.h"

namespace Orvanta {

class Collider;
class Component;
class GameObject;

// Finds out which colliders have begun to overlap, still do or have stopped, and calls OnTriggerEnter, Stay
// and Exit. Runs once per tick.
//
// A disabled collider causes no more Enter and Stay from that moment on, even within a running pass; its Exit
// follows in the next pass. If its object is hidden or destroyed, the Exit comes before that call returns.
void RunContactPass();

// Keeps the list of overlapping colliders and notifies their objects.
class ContactPass {
public:
    void Run();
    // Ends all contacts of the collider. OnTriggerExit is called before this returns.
    void Leave(Collider& collider);

private:
    struct Side {
        Collider* collider;
        GameObject* root;    // the topmost parent of the collider that is notified, or null for all parents
        bool knows = false;  // OnTriggerEnter was called, and OnTriggerExit not yet
    };
    struct Contact {
        // Collider::Order of the older collider in the upper 32 bits, that of the younger one in the lower.
        uint64_t order;
        Side sides[2];
        bool lasts = true;
        bool isQuiet = false;  // no component needs OnTriggerStay, so passes skip this contact for now
        bool isOver = false;   // will be removed; the pointers to its colliders may dangle

        friend bool operator<(const Contact& a, const Contact& b) { return a.order < b.order; }
    };
    using Step = void (Component::*)(Collider&);

    static const Component* WholeOf(const GameObject& object);
    static GameObject* RootOf(GameObject& object);
    void FindMeetings();
    void Update();
    void TellOf(size_t contact);
    // Returns false if no component overrides the step, which is only known for OnTriggerStay.
    bool TellSide(size_t contact, int side, Step step);
    static void End(Contact& contact);

    std::vector<Contact> _contacts, _meetings;  // sorted by Contact::order
    std::vector<Ref<Component>> _listeners;
    uint32_t _componentsMade = 0;
};

}  // namespace Orvanta
