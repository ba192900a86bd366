#pragma once

#include <string>

#include "core/Ref.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

class Collider;
class GameObject;
struct MoverHit;

// What gives a scene object its behaviour. Override the steps that you need:
//
//   OnCreated    once, when its object is first active; all that is shown together is created before any
//                of it is enabled, even if one of the first hides the rest
//   OnEnabled    whenever it becomes active with all its parents
//   OnStarted    once, before its first update
//   OnUpdate     every frame; OnLateUpdate when everybody has updated
//   OnDisabled   whenever it stops being active
//   OnDestroyed  once, if it was ever created
class Component : public Referable {
public:
    GameObject& Object() const { return *_object; }

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active with all its parents.
    bool Active() const;

    void Destroy();  // at the end of the frame

    std::string ClassName() const;  // "OVCrown", for messages

protected:
    Component();
    ~Component() override;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    // Another collider met one of this object's, or one of a child's that is part of the same Whole().
    // Which of them isn't told: what must hear of one alone belongs on that one's object.
    // OnTriggerStay, below, comes with every further tick.
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    virtual void OnTriggerExit(Collider& /*other*/) {}
    // What several objects make up together, if this belongs to such a thing. What hangs on a runner and is a whole of its own
    // tells the runner nothing of whom it met.
    virtual const Component* Whole() const { return nullptr; }
    // The object's mover ran into something solid, or stands on it.
    virtual void OnMoverHit(const MoverHit& /*hit*/) {}

    // The object or one of its parents moved, or it changed its layer. Told only to those who ask.
    virtual void OnPoseChanged() {}
    void WatchPose() { _watchesPose = true; }

    // The object itself was shown or hidden, whether or not its parents are active, or it has another parent or
    // place among its siblings. Told only to those who ask, before any other step that follows from it.
    virtual void OnPlaceChanged() {}
    void WatchPlace() { _watchesPlace = true; }

private:
    friend class CapsuleMover;
    friend class ComponentType;
    friend class GameObject;
    friend class Lifecycle;
    friend class ContactPass;

    // Override these too. The base forms take the component off the list, so what isn't overridden costs one
    // call; they are private so that no override can call them.
    virtual void OnUpdate();
    virtual void OnLateUpdate();
    virtual void OnTriggerStay(Collider& /*other*/) { _hearsStays = false; }

    static inline uint32_t _everMade = 0;

    GameObject* _object = nullptr;
    bool _enabled = true;
    bool _created = false;
    bool _running = false;  // between OnEnabled and OnDisabled
    bool _started = false;
    bool _updates = false, _lateUpdates = false;
    bool _watchesPose = false, _watchesPlace = false;
    bool _hearsStays = true;
};

}  // namespace Orvanta
