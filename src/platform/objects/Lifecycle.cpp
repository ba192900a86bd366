#include "objects/Lifecycle.h"

#include "core/Log.h"
#include "core/Peer.h"
#include "tasks/Routine.h"

namespace Orvanta {

namespace {

const PerPeer<Lifecycle> lifecycle;

// One component's error must not keep the others from their step.
void Guarded(Component& component, void (Component::*step)()) {
    try {
        (component.*step)();
    } catch (...) {
        LogCurrentException("a component of " + component.Object().Name() + " failed");
    }
}

}  // namespace

Lifecycle& ObjectSteps() { return *lifecycle; }

void Lifecycle::Collect(GameObject& object, Components& into) {
    for (Component* component : object._components) into.push_back(component);
    for (GameObject* child : object._children)
        if (child->_activeSelf) Collect(*child, into);
}

void Lifecycle::Show(GameObject& object) {
    Components shown;
    Collect(object, shown);
    for (const Ref<Component>& component : shown)
        if (component) Create(*component);
    for (const Ref<Component>& component : shown)
        if (component) Run(*component);
}

void Lifecycle::Hide(GameObject& object) {
    Components hidden;
    Collect(object, hidden);
    for (const Ref<Component>& component : hidden)
        if (component) Stop(*component);
}

void Lifecycle::Create(Component& component) {
    if (component._created || !component.Object().Active()) return;
    component._created = true;
    Guarded(component, &Component::OnCreated);
}

void Lifecycle::Run(Component& component) {
    if (component._running || !component.Active()) return;
    Create(component);
    if (component._running || !component.Active()) return;  // it hid itself
    component._running = true;
    if (!component._started) _toStart.push_back(&component);
    if (!component._updates) _updating.push_back(&component);
    if (!component._lateUpdates) _lateUpdating.push_back(&component);
    component._updates = component._lateUpdates = true;
    Guarded(component, &Component::OnEnabled);
}

void Lifecycle::Stop(Component& component) {
    if (!component._running) return;
    component._running = false;
    Guarded(component, &Component::OnDisabled);
}

void Lifecycle::Start() {
    Components starting;
    while (!_toStart.empty()) {  // who starts may show others, and they start before the first update too
        starting.swap(_toStart);
        for (const Ref<Component>& component : starting) {
            if (!component || component->_started || !component->_running) continue;
            component->_started = true;
            Guarded(*component, &Component::OnStarted);
        }
        starting.clear();
    }
}

void Lifecycle::RunAll(Components& list, bool Component::*wanted, void (Component::*step)()) {
    const size_t present = list.size();  // who joins during the step waits for the next frame
    for (size_t i = 0; i < present; ++i) {
        Component* component = list[i].Get();
        if (component && component->_running && component->*wanted) Guarded(*component, step);
    }
    std::erase_if(list, [wanted](const Ref<Component>& component) {
        const bool stays = component && component->_running && component.Get()->*wanted;
        if (component && !stays) component.Get()->*wanted = false;
        return !stays;
    });
}

void Lifecycle::Update() {
    Start();
    RunAll(_updating, &Component::_updates, &Component::OnUpdate);
}

void Lifecycle::LateUpdate() { RunAll(_lateUpdating, &Component::_lateUpdates, &Component::OnLateUpdate); }

void Lifecycle::DestroyMarked() {
    // What is marked while others are destroyed goes at the end of the next frame.
    for (const Ref<Component>& component : std::exchange(_markedComponents, {}))
        if (component) Destroy(*component);
    for (const Ref<GameObject>& object : std::exchange(_markedObjects, {}))
        if (object) Destroy(*object);
}

void Lifecycle::Destroy(Component& component) {
    const Ref<Component> still(&component);
    Stop(component);
    if (still && component._created) Guarded(component, &Component::OnDestroyed);
    if (still && component.Pinned()) StopRoutines(component);
    if (!still) return;
    std::erase(component._object->_components, &component);
    component.Retire();
}

void Lifecycle::Destroy(GameObject& object) {
    const Ref<GameObject> still(&object);
    object.SetActive(false);
    while (still && !object._children.empty()) Destroy(*object._children.back());
    while (still && !object._components.empty()) Destroy(*object._components.back());
    if (!still) return;
    object.Leave();
    object.Retire();
}

}  // namespace Orvanta
