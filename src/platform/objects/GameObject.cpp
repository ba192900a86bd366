/*
 * Keeps the tree of objects in a scene and derives from it whether an object is active and where
 * it lies in the world. An object is listed among its parent's children or, without a parent,
 * among the roots of its scene; the linking methods keep these lists in step with _parent and
 * _scene. World poses are computed from the local poses on demand and cached until
 * MarkPoseChanged() invalidates the subtree. Changes of activity go to ObjectLifecycle() after the
 * flags and links have their new values.
 */
#include "objects/GameObject.h"

#include <stdexcept>

#include "objects/Lifecycle.h"
#include "objects/Scenes.h"

namespace Orvanta {

namespace {

// Reverses a scaling. A scale of 0 moves all values to 0, so any result is right then.
float Unscaled(float value, float scale) {
    return scale == 0 ? 0 : value / scale;
}
Vector3 Unscaled(Vector3 v, Vector3 scale) {
    return {Unscaled(v.x, scale.x), Unscaled(v.y, scale.y), Unscaled(v.z, scale.z)};
}

// Mirrors a rotation, as a parent with a negative scale does with its children. Mirroring the result again
// returns the original rotation.
Quaternion Mirrored(Quaternion rotation, Vector3 parentScale) {
    const Vector3 sign{std::copysign(1.f, parentScale.x), std::copysign(1.f, parentScale.y),
        std::copysign(1.f, parentScale.z)};
    // For example, a parent scale of (-2, 1, 1) gives the signs (-1, 1, 1), which negates y and z
    // of the rotation and keeps x and w.
    return {
        rotation.x * sign.y * sign.z, rotation.y * sign.x * sign.z, rotation.z * sign.x * sign.y, rotation.w};
}

// Returns a parent's scale along the axes of a child that is rotated within the parent.
Vector3 ScaleAlongChild(Vector3 parentScale, Quaternion childRotation) {
    const auto& [x, y, z] = parentScale;
    const bool isUniform = std::abs(x) == std::abs(y) && std::abs(y) == std::abs(z);
    if (isUniform || childRotation == Quaternion{}) return parentScale;
    // A length has no sign, so the signs of the parent's scale are put back below. For example, a
    // parent scale of (2, 1, 1) becomes (1, 1, 2) for a child that is turned by 90 degrees around
    // the up axis.
    const auto scaleAlong = [&](Vector3 axis) { return Scaled(parentScale, childRotation * axis).Length(); };
    return {std::copysign(scaleAlong(Vector3::Right()), x), std::copysign(scaleAlong(Vector3::Up()), y),
        std::copysign(scaleAlong(Vector3::Forward()), z)};
}

}  // namespace

GameObject& GameObject::Create(std::string name, GameObject* parent, bool active) {
    GameObject* object = new GameObject(std::move(name));
    object->_activeSelf = active;
    object->LinkTo(parent, parent ? *parent->_scene : LoadedScenes().Active());
    return *object;
}

void GameObject::Attach(Component& component) {
    component._object = this;
    Pin();  // until the component is deleted, because it refers to this object
    _components.push_back(&component);
    // Comes last, so that the lifecycle sees a component that already has its object and is in the
    // list.
    ObjectLifecycle().OnAdded(component);
}

void GameObject::SetLayer(Layer layer) {
    _layer = layer;
    MarkPoseChanged();  // colliders must also be updated when the layer changes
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
    // Below an inactive parent, the stored flag has no effect yet, so there is nothing to enable
    // or disable.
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

// The list is chosen by _parent and _scene. Remove the object from it before changing either of
// them.
std::vector<GameObject*>& GameObject::Siblings() const {
    return _parent ? _parent->_children : _scene->_roots;
}

void GameObject::LinkTo(GameObject* parent, Scene& scene) {
    // Set the parent and scene first, because Siblings() uses them to find the list.
    _parent = parent;
    SetScene(scene);
    Siblings().push_back(this);
}

void GameObject::SetScene(Scene& scene) {
    // Children are in the same scene as their parent, so the subtree needs no visit if the scene
    // stays the same.
    if (_scene == &scene) return;
    _scene = &scene;
    for (GameObject* child : _children) child->SetScene(scene);
}

void GameObject::Unlink() {
    std::vector<GameObject*>& siblings = Siblings();
    // Search from the end, because recently added objects are removed most often.
    const auto foundFromEnd = std::find(siblings.rbegin(), siblings.rend(), this);
    // base() points behind the found element: for B in [A, B, C] it points to C, and prev() goes
    // back to B. The object must be in the list. _scene stays set, so that SetParent can still use
    // it.
    siblings.erase(std::prev(foundFromEnd.base()));
    _parent = nullptr;
}

void GameObject::SetParent(GameObject* parent, Keep keep) {
    if (parent == _parent) return;
    // A cycle would make the loops over parents endless. This check comes before any change, so
    // the tree is intact after the exception.
    if (parent && parent->IsInside(*this)) throw std::logic_error(_name + " can't go below itself");
    // Copy the pose and activity before unlinking, because both depend on the old parents.
    const Pose worldPose = WorldPose();
    const bool wasActive = Active();
    Unlink();
    LinkTo(parent, parent ? *parent->_scene : *_scene);
    if (keep == Keep::WorldPose) _localPose = parent ? parent->ToLocalPose(worldPose) : worldPose;
    MarkPoseChanged();
    NotifyHierarchyChanged();
    // A move between two active parents, or two inactive ones, calls neither OnEnabled nor
    // OnDisabled.
    if (Active() == wasActive) return;
    if (wasActive)
        ObjectLifecycle().OnDeactivated(*this);
    else
        ObjectLifecycle().OnActivated(*this);
}

void GameObject::MoveToScene(Scene& scene) {
    // Keeps the world pose. After this the object is a root, and only the list of roots must
    // change, because pose and activity don't depend on the scene.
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
    // The index counts without the object itself: moving A in [A, B, C] to 2 gives [B, C, A].
    // Larger indexes put it at the end.
    siblings.insert(siblings.begin() + ptrdiff_t(std::min(index, siblings.size())), this);
    NotifyHierarchyChanged();
}

GameObject* GameObject::Find(std::string_view path) {
    const size_t slash = path.find('/');
    const std::string_view childName = path.substr(0, slash);
    for (GameObject* child : _children) {
        if (child->_name != childName) continue;
        const bool isEndOfPath = slash == path.npos;
        // Only the first child with a matching name is followed, even if a later one with the same
        // name contains the rest of the path.
        return isEndOfPath ? child : child->Find(path.substr(slash + 1));
    }
    return nullptr;
}

GameObject* GameObject::FindBelow(std::string_view name) const {
    for (GameObject* child : _children) {
        if (child->_name == name) return child;
        // Searches the whole branch before the next child, so a deep match here wins over a direct
        // child further on.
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
    // ToLocalRotation() reverses this line. Change both together.
    _worldPose.rotation = parent.rotation * Mirrored(_localPose.rotation, parent.scale);
    _worldPose.scale = Scaled(ScaleAlongChild(parent.scale, _localPose.rotation), _localPose.scale);
    return _worldPose;
}

void GameObject::MarkPoseChanged() {
    // Must precede the callbacks, so that they read the new world pose of this object.
    _isWorldPoseValid = false;
    // Loop by index, because the callbacks may add components and children.
    for (size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->_watchesPose) _components[i]->OnPoseChanged();
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->MarkPoseChanged();
}

void GameObject::NotifyHierarchyChanged() {
    for (size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->_watchesHierarchy) _components[i]->OnHierarchyChanged();
}

// Applies the local pose of the object, and then that of each parent. Using WorldPose() wouldn't be exact: a
// parent with an uneven scale distorts its rotated children, and a pose can't describe that.
Vector3 GameObject::ToWorld(Vector3 localPoint) const {
    const Vector3 pointInParent =
        _localPose.position + _localPose.rotation * Scaled(_localPose.scale, localPoint);
    return _parent ? _parent->ToWorld(pointInParent) : pointInParent;
}

Vector3 GameObject::ToLocal(Vector3 worldPoint) const {
    // Reverses ToWorld() from the root downwards. With a local position of 5 and a scale of 2 on
    // one axis, ToWorld() turns 1 into 7, and this turns 7 back into (7 - 5) / 2 = 1.
    const Vector3 pointInParent = _parent ? _parent->ToLocal(worldPoint) : worldPoint;
    return Unscaled(_localPose.rotation.Inverse() * (pointInParent - _localPose.position), _localPose.scale);
}

Quaternion GameObject::ToLocalRotation(Quaternion worldRotation) const {
    return Mirrored(Rotation().Inverse() * worldRotation, Scale());
}

GameObject::Pose GameObject::ToLocalPose(const Pose& worldPose) const {
    // The rotation is needed first, because the parent's scale along the child's axes depends on
    // it.
    const Quaternion rotation = ToLocalRotation(worldPose.rotation);
    return {.position = ToLocal(worldPose.position),
        .rotation = rotation,
        .scale = Unscaled(worldPose.scale, ScaleAlongChild(Scale(), rotation))};
}

void GameObject::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void GameObject::SetRotation(Quaternion rotation) {
    SetLocalRotation(_parent ? _parent->ToLocalRotation(rotation) : rotation);
}

void GameObject::SetPose(Vector3 position, Quaternion rotation) {
    // Written directly, without MarkPoseChanged(). SetRotation() calls it afterwards, so the
    // callbacks run once and see both changes.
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
