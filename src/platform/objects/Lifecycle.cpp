#include "objects/Lifecycle.h"

#include "core/GameInstance.h"
#include "events/UncaughtError.h"
#include "tasks/Routine.h"

namespace Orvanta {

namespace {

const PerGame<Lifecycle> lifecycle;

// Calls a callback and logs its exception, so that the other components still get theirs.
void Guarded(Component& component, void (Component::*step)()) {
    try {
        (component.*step)();
    } catch (...) {
        LogUncaught(component.ClassName(), component.Object().Name());
    }
}

}  // namespace

Lifecycle& ObjectSteps() {
    return *lifecycle;
}

void Lifecycle::Collect(GameObject& object, bool inactiveToo, Components& into) {
    for (Component* component : object._components) into.push_back(component);
    for (GameObject* child : object._children)
        if (inactiveToo || child->_activeSelf) Collect(*child, inactiveToo, into);
}

void Lifecycle::Show(GameObject& object) {
    Components shown;
    Collect(object, false, shown);
    Begin(shown);
}

void Lifecycle::Wake(std::span<GameObject* const> dormant) {
    Components shown;
    for (GameObject* object : dormant) object->_dormant = false;
    for (GameObject* object : dormant)
        if (object->Active()) Collect(*object, false, shown);
    Begin(shown);
}

void Lifecycle::Join(Component& added) {
    if (added.Object().Active()) Begin({&added});
}

void Lifecycle::Begin(const Components& shown) {
    // Create all of them, even if an OnCreated deactivates some of the others.
    for (const Ref<Component>& component : shown)
        if (component && !std::exchange(component->_created, true))
            Guarded(*component, &Component::OnCreated);
    for (const Ref<Component>& component : shown)
        if (component) Run(*component);
}

void Lifecycle::Hide(GameObject& object) {
    Components hidden;
    Collect(object, false, hidden);
    for (const Ref<Component>& component : hidden)
        if (component && !component->Active()) Stop(*component);  // an OnDisabled may have reactivated it
}

void Lifecycle::Run(Component& component) {
    // A component that isn't created yet will be enabled after that.
    if (component._running || !component._created || !component.Active()) return;
    component._running = true;
    if (!component._started) _toStart.push_back(&component);
    if (!std::exchange(component._updates, true)) _updating.push_back(&component);
    if (!std::exchange(component._lateUpdates, true)) _lateUpdating.push_back(&component);
    Guarded(component, &Component::OnEnabled);
}

void Lifecycle::Stop(Component& component) {
    if (std::exchange(component._running, false)) Guarded(component, &Component::OnDisabled);
}

void Lifecycle::Start() {
    Components starting;
    while (!_toStart.empty()) {  // an OnStarted may activate others, which also start in this frame
        starting.swap(_toStart);
        for (const Ref<Component>& component : starting)
            if (component && component->_running && !std::exchange(component->_started, true))
                Guarded(*component, &Component::OnStarted);
        starting.clear();
    }
}

void Lifecycle::RunAll(Components& list, bool Component::*wanted, void (Component::*step)()) {
    const size_t present = list.size();  // components that are added meanwhile wait for the next frame
    for (size_t i = 0; i < present; ++i) {
        Component* component = list[i].Get();
        if (component && component->_running && component->_started) Guarded(*component, step);
    }
    std::erase_if(list, [wanted](const Ref<Component>& entry) {
        Component* component = entry.Get();
        if (component && component->_running && component->*wanted) return false;
        if (component) component->*wanted = false;
        return true;
    });
}

void Lifecycle::Update() {
    Start();
    RunAll(_updating, &Component::_updates, &Component::OnUpdate);
}

void Lifecycle::LateUpdate() {
    RunAll(_lateUpdating, &Component::_lateUpdates, &Component::OnLateUpdate);
}

void Lifecycle::DestroyMarked() {
    while (!_markedComponents.empty() || !_markedObjects.empty()) {  // an OnDestroyed may mark others
        for (const Ref<Component>& component : std::exchange(_markedComponents, {}))
            if (component) Destroy(*component);
        for (const Ref<GameObject>& object : std::exchange(_markedObjects, {}))
            if (object) Destroy(*object);
    }
    for (Referable* ended : std::exchange(_buried, {})) ended->Unpin();
}

void Lifecycle::Bury(Referable& ending) {
    ending.Pin();
    _buried.push_back(&ending);
}

void Lifecycle::Destroy(Component& component) {
    const Ref<Component> still(&component);
    Stop(component);
    if (still && std::exchange(component._created, false)) Guarded(component, &Component::OnDestroyed);
    if (still && component.Pinned()) StopRoutines(component);
    if (!still) return;
    std::erase(component._object->_components, &component);
    Bury(component);
    component.Retire();
}

// A callback may destroy the same object or one of its parents again. That inner call then completes the
// destruction, and this one has nothing left to do.
void Lifecycle::Destroy(GameObject& object) {
    if (!object.Alive()) return;
    object._dormant = true;
    const Ref<GameObject> still(&object);
    Components ending;
    Collect(object, true, ending);
    for (const Ref<Component>& component : ending)
        if (component) Stop(*component);
    for (const Ref<Component>& component : ending)
        if (component && std::exchange(component->_created, false))
            Guarded(*component, &Component::OnDestroyed);
    if (still) Remove(object);
}

void Lifecycle::Remove(GameObject& object) {
    while (!object._children.empty()) Remove(*object._children.back());
    while (!object._components.empty()) {
        Component& component = *object._components.back();
        // Only components that another OnDisabled or OnDestroyed has added still need this call.
        if (std::exchange(component._created, false)) Guarded(component, &Component::OnDestroyed);
        if (component.Pinned()) StopRoutines(component);
        if (!object.Alive()) return;
        std::erase(object._components, &component);
        Bury(component);
        component.Retire();
    }
    object.Leave();
    Bury(object);
    object.Retire();
}

Lifecycle::~Lifecycle() {
    for (Referable* ended : _buried) ended->Unpin();
}

}  // namespace Orvanta
