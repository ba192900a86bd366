#pragma once

#include <span>
#include <vector>

#include "objects/GameObject.h"

namespace Orvanta {

// Runs the steps of a peer's components in the order that Component promises. Wherever objects are treated
// together, parents come before their children and components in the order in which they were added.
class Lifecycle {
public:
    ~Lifecycle();

    // Its own flag and those of its parents say that it is active now, or isn't any more.
    void Show(GameObject& object);
    void Hide(GameObject& object);
    // The same for objects that were built together: all are created before the first one is enabled.
    void Wake(std::span<GameObject* const> dormant);
    void Join(Component& added);
    void Run(Component& component);
    void Stop(Component& component);

    void MarkForDestruction(GameObject& object) { _markedObjects.push_back(&object); }
    void MarkForDestruction(Component& component) { _markedComponents.push_back(&component); }
    void Destroy(GameObject& object);
    void Destroy(Component& component);
    // For what is about to end: whoever ends it may still stand inside it, so its memory goes with the frame.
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
