#pragma once

#include <string>

#include "core/Ref.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

class Collider;
class GameObject;
struct MoverHit;

// The base class of everything that gives a GameObject its behaviour. Override the callbacks that you need:
//
//   OnCreated     once, when the object is active for the first time. If several objects become active
//                 together, all their components are created before the first one is enabled.
//   OnEnabled     whenever the component becomes active
//   OnStarted     once, before the first OnUpdate
//   OnUpdate      every frame
//   OnLateUpdate  every frame, after the OnUpdate of all components
//   OnDisabled    whenever the component stops being active
//   OnDestroyed   once, if OnCreated was called
class Component : public Referable {
public:
    GameObject& Object() const { return *_object; }

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    // Returns whether the component is enabled, and its object and all parents are active.
    bool Active() const;

    void Destroy();  // takes effect at the end of the frame

    std::string ClassName() const;  // such as "OVCrown"

protected:
    Component();
    ~Component() override;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    // Called when another collider starts or stops overlapping a collider of this object or of its children.
    // Contacts of some children don't count, see ContactGroup(). To react only to the collider of one child,
    // put the component on that child. Between Enter and Exit, OnTriggerStay is called in each tick.
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    virtual void OnTriggerExit(Collider& /*other*/) {}
    // Objects whose components return the same component here form a contact group, together with the
    // children that have no group of their own. The contacts of an object are passed on to its parents, but
    // not beyond its group. For example, all behaviours of a networked object return its NetworkObject, so
    // its contacts aren't passed on to objects above it. Returns null if this component belongs to no group.
    virtual const Component* ContactGroup() const { return nullptr; }
    // Called when the object's CapsuleMover hits a solid collider or stands on it.
    virtual void OnMoverHit(const MoverHit& /*hit*/) {}

    // Called when the object or one of its parents was moved, or got another parent or layer. Components that
    // need this callback must first call WatchPose().
    virtual void OnPoseChanged() {}
    void WatchPose() { _watchesPose = true; }

    // Called when the object itself was activated or deactivated, or got another parent or sibling index.
    // Components that need this callback must first call WatchHierarchy(). If the change enables or disables
    // the component, OnEnabled or OnDisabled follows.
    virtual void OnHierarchyChanged() {}
    void WatchHierarchy() { _watchesHierarchy = true; }

private:
    friend class CapsuleMover;
    friend class ComponentType;
    friend class GameObject;
    friend class Lifecycle;
    friend class ContactPass;

    // Override these three callbacks like those above. If a class doesn't override one of them, the
    // implementation here runs instead and turns off further calls. The three are private, so that an
    // override can't call these implementations.
    virtual void OnUpdate();
    virtual void OnLateUpdate();
    virtual void OnTriggerStay(Collider& /*other*/) { _needsTriggerStay = false; }

    static inline uint32_t _createdCount = 0;

    GameObject* _object = nullptr;
    bool _enabled = true;
    bool _created = false;          // true from OnCreated to OnDestroyed
    bool _onEnabledCalled = false;  // and OnDisabled not yet
    bool _started = false;          // OnStarted was called
    bool _isInUpdateList = false, _isInLateUpdateList = false;
    bool _watchesPose = false, _watchesHierarchy = false;
    bool _needsTriggerStay = true;
};

}  // namespace Orvanta
