#pragma once

#include <span>
#include <vector>

#include "objects/GameObject.h"

namespace Orvanta {

// Calls the callbacks of all components of a game instance in the order that Component.h describes. When
// several objects are handled together, parents come before their children, and components in the order in
// which they were added.
class Lifecycle {
public:
    ~Lifecycle();

    // Called after an object has become active or inactive.
    void Show(GameObject& object);
    void Hide(GameObject& object);
    // Activates objects that were built together. All their components are created before the first one is
    // enabled.
    void Wake(std::span<GameObject* const> dormant);
    void Join(Component& added);
    void Run(Component& component);
    void Stop(Component& component);

    void MarkForDestruction(GameObject& object) { _markedObjects.push_back(&object); }
    void MarkForDestruction(Component& component) { _markedComponents.push_back(&component); }
    void Destroy(GameObject& object);
    void Destroy(Component& component);
    // Keeps the memory of an object that is being destroyed until the end of the frame, because one of its
    // own functions may have destroyed it and still be running.
    void Bury(Referable& ending);

    void Update();
    void LateUpdate();
    void DestroyMarked();

private:
    using Components = std::vector<Ref<Component>>;

    static void Collect(GameObject& object, bool inactiveToo, Components& into);
    void Begin(const Components& shown);
    void Start();
    static void RunAll(Components& list, bool Component::*wanted, void (Component::*step)());
    void Remove(GameObject& object);

    Components _toStart, _updating, _lateUpdating;
    std::vector<Ref<Component>> _markedComponents;
    std::vector<Ref<GameObject>> _markedObjects;
    std::vector<Referable*> _buried;
};

Lifecycle& ObjectSteps();

}  // namespace Orvanta
