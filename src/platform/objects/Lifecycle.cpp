#include "objects/Lifecycle.h"

#include "core/GameInstance.h"
#include "events/UncaughtError.h"
#include "tasks/Routine.h"

namespace Orvanta {

namespace {

PerGameInstance<Lifecycle> lifecycle;

// Calls a callback and logs its exception, so that an error in one component doesn't affect the others.
void CallSafely(Component& component, void (Component::*callback)()) {
    try {
        (component.*callback)();
    } catch (...) {
        LogUncaught(component.ClassName(), component.Object().Name());
    }
}

}  // namespace

Lifecycle& ObjectLifecycle() {
    return *lifecycle;
}

void Lifecycle::CollectComponents(GameObject& object, Inactive inactive, Components& components) {
    for (Component* component : object._components) components.push_back(component);
    for (GameObject* child : object._children)
        if (inactive == Inactive::Include || child->_activeSelf)
            CollectComponents(*child, inactive, components);
}

Lifecycle::Components Lifecycle::ActiveComponentsOf(GameObject& object) {
    Components components;
    CollectComponents(object, Inactive::Skip, components);
    return components;
}

void Lifecycle::OnActivated(GameObject& object) {
    CreateAndEnable(ActiveComponentsOf(object));
}

void Lifecycle::OnDeactivated(GameObject& object) {
    for (const Ref<Component>& component : ActiveComponentsOf(object))
        if (component && !component->Active()) Disable(*component);  // an OnDisabled may have reactivated it
}

void Lifecycle::OnAdded(Component& component) {
    if (component.Object().Active()) CreateAndEnable({&component});
}

void Lifecycle::OnBuilt(const std::vector<GameObject*>& objects) {
    Components components;
    for (GameObject* object : objects) object->_dormant = false;
    for (GameObject* object : objects)
        if (object->Active()) CollectComponents(*object, Inactive::Skip, components);
    CreateAndEnable(components);
}

void Lifecycle::CreateAndEnable(const Components& components) {
    // First call OnCreated for all components, even if one of these calls deactivates some of the objects.
    for (const Ref<Component>& component : components)
        if (component) Create(*component);
    for (const Ref<Component>& component : components)
        if (component) Enable(*component);
}

void Lifecycle::Create(Component& component) {
    if (component._created) return;
    component._created = true;
    CallSafely(component, &Component::OnCreated);
}

void Lifecycle::Enable(Component& component) {
    // OnCreated must be called before OnEnabled. If it hasn't been called yet, do nothing: CreateAndEnable
    // will call OnCreated and then this function.
    if (component._onEnabledCalled || !component._created || !component.Active()) return;
    component._onEnabledCalled = true;
    if (!component._started) _toStart.push_back(&component);
    // Add the component to both lists, because it isn't known yet whether its class overrides OnUpdate and
    // OnLateUpdate. If one of them isn't overridden, its first call reaches the implementation in Component,
    // which makes RemoveIdle remove the component from the list for this callback.
    if (!component._isInUpdateList) _updateList.push_back(&component);
    if (!component._isInLateUpdateList) _lateUpdateList.push_back(&component);
    component._isInUpdateList = component._isInLateUpdateList = true;
    CallSafely(component, &Component::OnEnabled);
}

void Lifecycle::Disable(Component& component) {
    if (!component._onEnabledCalled) return;
    component._onEnabledCalled = false;
    CallSafely(component, &Component::OnDisabled);
}

void Lifecycle::StartNewComponents() {
    Components starting;
    while (!_toStart.empty()) {  // an OnStarted may activate other components, which start in this frame too
        starting.swap(_toStart);
        for (const Ref<Component>& component : starting)
            if (component) Start(*component);
        starting.clear();
    }
}

void Lifecycle::Start(Component& component) {
    if (!component._onEnabledCalled || component._started) return;
    component._started = true;
    CallSafely(component, &Component::OnStarted);
}

// Calls OnUpdate or OnLateUpdate of the components in a list.
void Lifecycle::CallUpdates(const Components& list, void (Component::*callback)()) {
    const size_t count = list.size();  // components that are added meanwhile wait for the next frame
    for (size_t i = 0; i < count; ++i) {
        Component* component = list[i].Get();
        if (component && component->_onEnabledCalled && component->_started) CallSafely(*component, callback);
    }
}

// Removes the components that are destroyed or disabled, and those whose class doesn't override the callback.
// If a class doesn't override it, the implementation in Component has run and has set `isInList` to false.
void Lifecycle::RemoveIdle(Components& list, bool Component::*isInList) {
    std::erase_if(list, [isInList](const Ref<Component>& ref) {
        Component* component = ref.Get();
        if (!component) return true;
        if (!component->_onEnabledCalled) component->*isInList = false;  // Enable adds it again
        return !(component->*isInList);
    });
}

void Lifecycle::Update() {
    StartNewComponents();
    CallUpdates(_updateList, &Component::OnUpdate);
    RemoveIdle(_updateList, &Component::_isInUpdateList);
}

void Lifecycle::LateUpdate() {
    CallUpdates(_lateUpdateList, &Component::OnLateUpdate);
    RemoveIdle(_lateUpdateList, &Component::_isInLateUpdateList);
}

void Lifecycle::DestroyMarked() {
    while (!_markedComponents.empty() || !_markedObjects.empty()) {  // an OnDestroyed may mark more of them
        for (const Ref<Component>& component : std::exchange(_markedComponents, {}))
            if (component) Destroy(*component);
        for (const Ref<GameObject>& object : std::exchange(_markedObjects, {}))
            if (object) Destroy(*object);
    }
    for (Referable* destroyed : std::exchange(_pinnedUntilEndOfFrame, {})) destroyed->Unpin();
}

void Lifecycle::PinUntilEndOfFrame(Referable& destroyed) {
    destroyed.Pin();
    _pinnedUntilEndOfFrame.push_back(&destroyed);
}

void Lifecycle::Destroy(Component& component) {
    // Each of the next three calls runs game code, which may destroy the component.
    const Ref<Component> ref(&component);
    Disable(component);
    if (ref) CallOnDestroyedOnce(component);
    if (ref) StopRoutines(component);
    if (!ref) return;
    std::erase(component._object->_components, &component);
    PinUntilEndOfFrame(component);
    component.DeleteWhenUnpinned();
}

void Lifecycle::CallOnDestroyedOnce(Component& component) {
    if (!component._created) return;
    component._created = false;
    CallSafely(component, &Component::OnDestroyed);
}

// A callback may destroy the same object again, or one of its parents. That inner call then completes the
// destruction, so that the outer call has nothing left to do.
void Lifecycle::Destroy(GameObject& object) {
    if (!object.Alive()) return;
    object._dormant = true;  // from now on, the object and its children don't count as active
    const Ref<GameObject> ref(&object);
    Components components;
    CollectComponents(object, Inactive::Include, components);
    for (const Ref<Component>& component : components)
        if (component) Disable(*component);
    for (const Ref<Component>& component : components)
        if (component) CallOnDestroyedOnce(*component);
    if (ref) DeleteWithChildren(object);
}

void Lifecycle::DeleteWithChildren(GameObject& object) {
    // Destroying a component can run game code, which may add other children or destroy the object itself.
    // The loop can still read a destroyed object, because its memory is kept until the end of the frame.
    while (!object._children.empty() || !object._components.empty()) {
        if (!object._children.empty())
            DeleteWithChildren(*object._children.back());
        else
            Destroy(*object._components.back());
    }
    if (!object.Alive()) return;
    object.Unlink();
    PinUntilEndOfFrame(object);
    object.DeleteWhenUnpinned();
}

Lifecycle::~Lifecycle() {
    for (Referable* destroyed : _pinnedUntilEndOfFrame) destroyed->Unpin();
}

}  // namespace Orvanta
