#pragma once

#include <vector>

#include "objects/GameObject.h"

namespace Orvanta {

// Calls the callbacks of all components of a game instance in the order that Component.h describes. When
// several objects are handled together, a callback is called for parents before their children, and for the
// components of an object in the order in which they were added.
class Lifecycle {
public:
    ~Lifecycle();

    void OnActivated(GameObject& object);
    void OnDeactivated(GameObject& object);
    void OnAdded(Component& component);
    void OnBuilt(const std::vector<GameObject*>& objects);  // until then, the objects don't count as active
    void Enable(Component& component);  // does nothing while the component's object is inactive
    void Disable(Component& component);

    void MarkForDestruction(GameObject& object) { _markedObjects.push_back(&object); }
    void MarkForDestruction(Component& component) { _markedComponents.push_back(&component); }
    void Destroy(GameObject& object);
    void Destroy(Component& component);
    // Keeps the memory of a destroyed object until the end of the frame, because one of its own functions may
    // have destroyed it and still be running.
    void PinUntilEndOfFrame(Referable& destroyed);

    void Update();
    void LateUpdate();
    void DestroyMarked();

private:
    using Components = std::vector<Ref<Component>>;

    static Components ActiveComponentsOf(GameObject& object);
    // Appends the components of the object and its children.
    static void CollectComponents(GameObject& object, Inactive inactive, Components& components);
    void CreateAndEnable(const Components& components);
    static void Create(Component& component);
    void StartNewComponents();
    static void Start(Component& component);
    static void CallUpdates(const Components& list, void (Component::*callback)());
    static void RemoveIdle(Components& list, bool Component::*isInList);
    static void CallOnDestroyedOnce(Component& component);
    void DeleteWithChildren(GameObject& object);

    Components _toStart, _updateList, _lateUpdateList;
    std::vector<Ref<Component>> _markedComponents;
    std::vector<Ref<GameObject>> _markedObjects;
    std::vector<Referable*> _pinnedUntilEndOfFrame;  // destroyed, but their memory is kept
};

Lifecycle& ObjectLifecycle();

}  // namespace Orvanta
