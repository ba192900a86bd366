#pragma once

#include <vector>

#include "core/Ref.h"

namespace Orvanta {

class Collider;
class Component;
class GameObject;

// Finds out which colliders have begun to overlap, still do or have stopped, and calls OnTriggerEnter, Stay
// and Exit. Called once per tick or, without a session, once per frame.
//
// A disabled collider causes no more Enter and Stay from that moment on, even within a running pass; its Exit
// follows in the next pass. If its object is deactivated or destroyed, the Exit comes at once, while
// listeners can still access the object.
void RunContactPass();

// Keeps the list of overlapping colliders and notifies their objects.
class ContactPass {
public:
    void Run();
    // Ends all contacts of the collider. OnTriggerExit is called before this returns.
    void EndContactsOf(Collider& collider);

private:
    struct Side {
        Collider* collider;
        // The collider's object and its parents are notified of the contact, up to this object. Null means
        // that there is no such limit, so all parents are notified.
        GameObject* topmostToNotify;
        bool hasEntered = false;  // OnTriggerEnter was called, and OnTriggerExit not yet

        // Returns the parent of a notified object, or null if the parent isn't notified.
        GameObject* NotifiedParentOf(const GameObject& object) const;
    };
    struct Contact {
        // Contacts are sorted by this key. Its upper 32 bits are the CreationNumber of the older collider,
        // its lower 32 bits that of the younger one.
        uint64_t key;
        Side sides[2];
        bool isTouching = true;
        // If this is false, contact passes skip the contact, because its colliders haven't changed and none
        // of the notified components implements OnTriggerStay.
        bool needsNotification = true;
        bool hasEnded = false;  // will be removed; the pointers to its colliders may dangle

        uint32_t OlderCreationNumber() const { return uint32_t(key >> 32); }
        uint32_t YoungerCreationNumber() const { return uint32_t(key); }
        bool Involves(const Collider& collider) const {
            return sides[0].collider == &collider || sides[1].collider == &collider;
        }
        friend bool operator<(const Contact& a, const Contact& b) { return a.key < b.key; }
    };
    using Callback = void (Component::*)(Collider&);

    static const Component* ContactGroupOf(const GameObject& object);
    static GameObject* TopmostOfContactGroup(GameObject& object);
    static Contact MakeContact(Collider& a, Collider& b);

    void FindOverlaps();
    void UpdateContacts();
    void UpdateChangedContacts();
    void AddNewContacts();

    void Notify(size_t contactIndex);
    static bool NeedsTriggerStay(const Side& side);
    void NotifySide(size_t contactIndex, int sideIndex, Callback callback);
    void CollectListeners(const Side& side, Callback callback);
    static void EndContact(Contact& contact);

    // Both lists are sorted by Contact::key.
    std::vector<Contact> _contacts;
    std::vector<Contact> _overlaps;  // from FindOverlaps: the current overlaps of all changed colliders
    std::vector<Ref<Component>> _listeners;
    uint32_t _knownComponents = 0;  // Component::_createdCount at the last pass
};

}  // namespace Orvanta
