#include "objects/GameObject.h"

#include <stdexcept>

#include "objects/Lifecycle.h"
#include "objects/Scenes.h"

namespace Orvanta {

namespace {

// With a scale of 0, all points lie in one place, so any result is right.
float Unscaled(float value, float scale) {
    return scale == 0 ? 0 : value / scale;
}
Vector3 Unscaled(Vector3 v, Vector3 scale) {
    return {Unscaled(v.x, scale.x), Unscaled(v.y, scale.y), Unscaled(v.z, scale.z)};
}

// Converts a rotation between the space of a parent that mirrors some axes and the space outside of the
// parent, in either direction.
Quaternion Mirrored(Quaternion turn, Vector3 scale) {
    const Vector3 sign{std::copysign(1.f, scale.x), std::copysign(1.f, scale.y), std::copysign(1.f, scale.z)};
    return {turn.x * sign.y * sign.z, turn.y * sign.x * sign.z, turn.z * sign.x * sign.y, turn.w};
}

// Returns a parent's scale along the axes of a child that is turned within the parent.
Vector3 ScaleAlong(Quaternion turn, Vector3 scale) {
    const bool even = std::abs(scale.x) == std::abs(scale.y) && std::abs(scale.y) == std::abs(scale.z);
    if (even || turn == Quaternion{}) return scale;
    const auto along = [&](Vector3 axis) { return Scaled(scale, turn * axis).Length(); };
    return {std::copysign(along({1, 0, 0}), scale.x), std::copysign(along({0, 1, 0}), scale.y),
        std::copysign(along({0, 0, 1}), scale.z)};
}

}  // namespace

GameObject& GameObject::Create(std::string name, GameObject* parent, bool active) {
    GameObject* object = new GameObject(std::move(name));
    object->_activeSelf = active;
    object->LinkTo(parent, parent ? *parent->_scene : LoadedScenes().Active());
    return *object;
}

void GameObject::Attach(Component& made) {
    made._object = this;
    Pin();  // the component refers to this object until its memory is freed
    _components.push_back(&made);
    ObjectLifecycle().OnAdded(made);
}

void GameObject::SetLayer(Layer layer) {
    _layer = layer;
    MarkPoseChanged();  // colliders have to be updated for both
}

bool GameObject::Active() const {
    if (!Alive()) return false;
    for (const GameObject* object = this; object; object = object->_parent)
        if (!object->_activeSelf || object->_dormant) return false;
    return true;
}

bool GameObject::Shown() const {
    return _activeSelf && (!_parent || _parent->Shown());
}

void GameObject::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    NotifyHierarchyChanged();
    if (_dormant || (_parent && !_parent->Active())) return;
    if (active)
        ObjectLifecycle().OnActivated(*this);
    else
        ObjectLifecycle().OnDeactivated(*this);
}

void GameObject::Destroy() {
    ObjectLifecycle().MarkForDestruction(*this);
}
void GameObject::DestroyNow() {
    ObjectLifecycle().Destroy(*this);
}

GameObject& GameObject::Root() {
    return _parent ? _parent->Root() : *this;
}

std::vector<GameObject*>& GameObject::Siblings() const {
    return _parent ? _parent->_children : _scene->_roots;
}

void GameObject::LinkTo(GameObject* parent, Scene& scene) {
    _parent = parent;
    SetScene(scene);
    Siblings().push_back(this);
}

void GameObject::SetScene(Scene& scene) {
    if (_scene == &scene) return;
    _scene = &scene;
    for (GameObject* child : _children) child->SetScene(scene);
}

void GameObject::Unlink() {
    std::vector<GameObject*>& siblings = Siblings();
    // Search from the end, because recently added objects are removed most often.
    siblings.erase(std::next(std::find(siblings.rbegin(), siblings.rend(), this)).base());
    _parent = nullptr;
}

void GameObject::SetParent(GameObject* parent, Keep keep) {
    if (parent == _parent) return;
    if (parent && parent->IsInside(*this)) throw std::logic_error(_name + " can't go below itself");
    const Pose worldPose = WorldPose();
    const bool wasActive = Active();
    Unlink();
    LinkTo(parent, parent ? *parent->_scene : *_scene);
    if (keep == Keep::WorldPose) {
        _localPose = worldPose;
        if (parent) {
            _localPose.position = parent->ToLocal(worldPose.position);
            _localPose.rotation =
                Mirrored(parent->Rotation().Inverse() * worldPose.rotation, parent->Scale());
            _localPose.scale = Unscaled(worldPose.scale, ScaleAlong(_localPose.rotation, parent->Scale()));
        }
    }
    MarkPoseChanged();
    NotifyHierarchyChanged();
    if (Active() == wasActive) return;
    if (wasActive)
        ObjectLifecycle().OnDeactivated(*this);
    else
        ObjectLifecycle().OnActivated(*this);
}

void GameObject::MoveToScene(Scene& scene) {
    SetParent(nullptr);
    if (_scene == &scene) return;
    Unlink();
    LinkTo(nullptr, scene);
}

size_t GameObject::SiblingIndex() const {
    const std::vector<GameObject*>& siblings = Siblings();
    return size_t(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void GameObject::SetSiblingIndex(size_t index) {
    std::vector<GameObject*>& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + ptrdiff_t(std::min(index, siblings.size())), this);
    NotifyHierarchyChanged();
}

GameObject* GameObject::Find(std::string_view path) {
    const size_t slash = path.find('/');
    for (GameObject* child : _children)
        if (child->_name == path.substr(0, slash))
            return slash == path.npos ? child : child->Find(path.substr(slash + 1));
    return nullptr;
}

GameObject* GameObject::FindBelow(std::string_view name) const {
    for (GameObject* child : _children) {
        if (child->_name == name) return child;
        if (GameObject* found = child->FindBelow(name)) return found;
    }
    return nullptr;
}

bool GameObject::IsInside(const GameObject& ancestor) const {
    for (const GameObject* object = this; object; object = object->_parent)
        if (object == &ancestor) return true;
    return false;
}

const GameObject::Pose& GameObject::WorldPose() const {
    if (_isWorldPoseValid) return _worldPose;
    _isWorldPoseValid = true;
    if (!_parent) return _worldPose = _localPose;
    const Pose& parent = _parent->WorldPose();
    _worldPose.position = _parent->ToWorld(_localPose.position);
    _worldPose.rotation = parent.rotation * Mirrored(_localPose.rotation, parent.scale);
    _worldPose.scale = Scaled(ScaleAlong(_localPose.rotation, parent.scale), _localPose.scale);
    return _worldPose;
}

void GameObject::MarkPoseChanged() {
    _isWorldPoseValid = false;
    for (size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->_watchesPose) _components[i]->OnPoseChanged();
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->MarkPoseChanged();
}

void GameObject::NotifyHierarchyChanged() {
    for (size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->_watchesHierarchy) _components[i]->OnHierarchyChanged();
}

// Goes through each parent, because one position, rotation and scale can't describe a turned child of an
// unevenly scaled parent exactly.
Vector3 GameObject::ToWorld(Vector3 localPoint) const {
    const Vector3 pointInParent =
        _localPose.position + _localPose.rotation * Scaled(_localPose.scale, localPoint);
    return _parent ? _parent->ToWorld(pointInParent) : pointInParent;
}

Vector3 GameObject::ToLocal(Vector3 worldPoint) const {
    const Vector3 pointInParent = _parent ? _parent->ToLocal(worldPoint) : worldPoint;
    return Unscaled(_localPose.rotation.Inverse() * (pointInParent - _localPose.position), _localPose.scale);
}

void GameObject::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void GameObject::SetRotation(Quaternion rotation) {
    SetLocalRotation(
        _parent ? Mirrored(_parent->Rotation().Inverse() * rotation, _parent->Scale()) : rotation);
}

void GameObject::SetPose(Vector3 position, Quaternion rotation) {
    _localPose.position = _parent ? _parent->ToLocal(position) : position;
    SetRotation(rotation);
}

void GameObject::SetLocalPosition(Vector3 position) {
    _localPose.position = position;
    MarkPoseChanged();
}

void GameObject::SetLocalRotation(Quaternion rotation) {
    _localPose.rotation = rotation;
    MarkPoseChanged();
}

void GameObject::SetLocalScale(Vector3 scale) {
    _localPose.scale = scale;
    MarkPoseChanged();
}

}  // namespace Orvanta
