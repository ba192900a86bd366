#include "objects/GameObject.h"

#include "objects/Lifecycle.h"
#include "objects/Scenes.h"

namespace Orvanta {

GameObject& GameObject::Create(std::string name, GameObject* parent, bool active) {
    GameObject* object = new GameObject(std::move(name));
    object->_activeSelf = active;
    object->Enter(parent, parent ? *parent->_scene : LoadedScenes().Active());
    return *object;
}

void GameObject::Attach(Component& made) {
    made._object = this;
    Pin();  // a component's memory needs its object's
    _components.push_back(&made);
    ObjectSteps().Run(made);
}

void GameObject::SetLayer(Layer layer) {
    if (layer == _layer) return;
    _layer = layer;
    TellWatchers();
}

bool GameObject::Active() const {
    if (!Alive()) return false;
    for (const GameObject* object = this; object; object = object->_parent)
        if (!object->_activeSelf) return false;
    return true;
}

void GameObject::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    if (_parent && !_parent->Active()) return;
    if (active)
        ObjectSteps().Show(*this);
    else
        ObjectSteps().Hide(*this);
}

void GameObject::Destroy() { ObjectSteps().MarkForDestruction(*this); }
void GameObject::DestroyNow() { ObjectSteps().Destroy(*this); }

GameObject& GameObject::Root() { return _parent ? _parent->Root() : *this; }

std::vector<GameObject*>& GameObject::Siblings() const { return _parent ? _parent->_children : _scene->_roots; }

void GameObject::Enter(GameObject* parent, Scene& scene) {
    _parent = parent;
    JoinScene(scene);
    Siblings().push_back(this);
}

void GameObject::JoinScene(Scene& scene) {
    if (_scene == &scene) return;
    _scene = &scene;
    for (GameObject* child : _children) child->JoinScene(scene);
}

void GameObject::Leave() {
    _local = World();
    std::erase(Siblings(), this);
    _parent = nullptr;
}

void GameObject::SetParent(GameObject* parent, Keep keep) {
    if (parent == _parent || (parent && parent->IsInside(*this))) return;
    const Pose before = World();
    const Pose local = _local;
    const bool wasActive = Active();
    Leave();
    Enter(parent, parent ? *parent->_scene : *_scene);
    _local = local;
    if (keep == Keep::WorldPose) {
        const Vector3 scale = parent ? parent->Scale() : Vector3::One();
        _local.scale = {before.scale.x / scale.x, before.scale.y / scale.y, before.scale.z / scale.z};
        SetPose(before.position, before.rotation);
    } else {
        PoseChanged();
    }
    if (Active() == wasActive) return;
    if (wasActive)
        ObjectSteps().Hide(*this);
    else
        ObjectSteps().Show(*this);
}

void GameObject::MoveToScene(Scene& scene) {
    SetParent(nullptr);
    Leave();
    Enter(nullptr, scene);
}

size_t GameObject::SiblingIndex() const {
    const std::vector<GameObject*>& siblings = Siblings();
    return size_t(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void GameObject::SetSiblingIndex(size_t index) {
    std::vector<GameObject*>& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + ptrdiff_t(std::min(index, siblings.size())), this);
}

GameObject* GameObject::Find(std::string_view path) {
    const size_t slash = path.find('/');
    for (GameObject* child : _children)
        if (child->_name == path.substr(0, slash))
            return slash == path.npos ? child : child->Find(path.substr(slash + 1));
    return nullptr;
}

bool GameObject::IsInside(const GameObject& ancestor) const {
    for (const GameObject* object = this; object; object = object->_parent)
        if (object == &ancestor) return true;
    return false;
}

const GameObject::Pose& GameObject::World() const {
    if (_worldKnown) return _world;
    _worldKnown = true;
    if (!_parent) return _world = _local;
    const Pose& parent = _parent->World();
    _world.position = parent.position + parent.rotation * Scaled(parent.scale, _local.position);
    _world.rotation = parent.rotation * _local.rotation;
    _world.scale = Scaled(parent.scale, _local.scale);
    return _world;
}

void GameObject::TellWatchers() {
    for (Component* component : _components)
        if (component->_watchesPose) component->OnPoseChanged();
}

void GameObject::PoseChanged() {
    _worldKnown = false;
    TellWatchers();
    for (GameObject* child : _children) child->PoseChanged();
}

Vector3 GameObject::ToWorld(Vector3 localPoint) const {
    return Position() + Rotation() * Scaled(Scale(), localPoint);
}

Vector3 GameObject::ToLocal(Vector3 worldPoint) const {
    const Vector3 turned = Rotation().Inverse() * (worldPoint - Position());
    const Vector3 scale = Scale();
    return {turned.x / scale.x, turned.y / scale.y, turned.z / scale.z};
}

void GameObject::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void GameObject::SetRotation(Quaternion rotation) {
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}

void GameObject::SetPose(Vector3 position, Quaternion rotation) {
    _local.position = _parent ? _parent->ToLocal(position) : position;
    SetRotation(rotation);
}

void GameObject::SetLocalPosition(Vector3 position) {
    _local.position = position;
    PoseChanged();
}

void GameObject::SetLocalRotation(Quaternion rotation) {
    _local.rotation = rotation;
    PoseChanged();
}

void GameObject::SetLocalScale(Vector3 scale) {
    _local.scale = scale;
    PoseChanged();
}

}  // namespace Orvanta
