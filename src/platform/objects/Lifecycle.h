#pragma once

#include <vector>

#include "objects/GameObject.h"

namespace Orvanta {

// Runs the steps of a peer's components in the order that Component promises.
class Lifecycle {
public:
    void Show(GameObject& object);  // it and its parents are active now
    void Hide(GameObject& object);
    void Run(Component& component);
    void Stop(Component& component);

    void MarkForDestruction(GameObject& object) { _markedObjects.push_back(&object); }
    void MarkForDestruction(Component& component) { _markedComponents.push_back(&component); }
    void Destroy(GameObject& object);
    void Destroy(Component& component);

    void Update();
    void LateUpdate();
    void DestroyMarked();

private:
    using Components = std::vector<Ref<Component>>;

    static void Collect(GameObject& object, Components& into);
    void Create(Component& component);
    void Start();
    static void RunAll(Components& list, bool Component::*wanted, void (Component::*step)());

    Components _toStart, _updating, _lateUpdating;
    std::vector<Ref<Component>> _markedComponents;
    std::vector<Ref<GameObject>> _markedObjects;
};

Lifecycle& ObjectSteps();

}  // namespace Orvanta
