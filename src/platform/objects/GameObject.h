#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Quaternion.h"
#include "core/Ref.h"
#include "objects/Component.h"
#include "objects/Layer.h"

namespace Orvanta {

class Scene;

enum class Keep { WorldPose, LocalPose };
// Whether a search skips or includes inactive objects.
enum class Inactive { Skip, Include };

// An object in a scene. It has a name, a pose, ordered children, and components that give it behaviour.
class GameObject final : public Referable {
public:
    // Creates an object below the parent or, without a parent, in the active scene.
    static GameObject& Create(std::string name, GameObject* parent = nullptr, bool active = true);

    const std::string& Name() const { return _name; }
    void Rename(std::string name) { _name = std::move(name); }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    Layer GetLayer() const { return _layer; }
    void SetLayer(Layer layer);

    // ActiveSelf is the object's own setting; Active also requires that all its parents are active. SetActive
    // calls OnEnabled or OnDisabled in the whole subtree before it returns.
    bool ActiveSelf() const { return _activeSelf; }
    bool Active() const;
    void SetActive(bool active);

    // Destroys the object with its children and components. First OnDisabled and then OnDestroyed is called
    // for all these components. After that, refs to the destroyed objects and components are null.
    void Destroy();     // takes effect at the end of the frame
    void DestroyNow();  // takes effect before the function returns

    // --- position in the scene's hierarchy
    Scene& GetScene() const { return *_scene; }
    GameObject* Parent() const { return _parent; }
    GameObject& Root();
    const std::vector<GameObject*>& Children() const { return _children; }
    void SetParent(GameObject* parent, Keep keep = Keep::WorldPose);
    void MoveToScene(Scene& scene);  // removes the object from its parent
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    // Returns a child by its path, such as "Model/Arm". Finds inactive children too. Null if there is none.
    GameObject* Find(std::string_view path);
    // Searches all levels of children for a name, depth first. Null if there is none.
    GameObject* FindBelow(std::string_view name) const;
    bool IsInside(const GameObject& ancestor) const;  // also true for the ancestor itself

    // --- pose
    Vector3 Position() const { return WorldPose().position; }
    Quaternion Rotation() const { return WorldPose().rotation; }
    // Returns the scale along each of the object's axes. It is negative if the axis is mirrored.
    Vector3 Scale() const { return WorldPose().scale; }
    Vector3 LocalPosition() const { return _localPose.position; }
    Quaternion LocalRotation() const { return _localPose.rotation; }
    Vector3 LocalScale() const { return _localPose.scale; }
    Vector3 Forward() const { return Rotation().Forward(); }
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;

    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetPose(Vector3 position, Quaternion rotation);
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);
    void Translate(Vector3 worldOffset) { SetPosition(Position() + worldOffset); }

    // --- components, which can be found by their class, a base class or an interface
    template <std::derived_from<Component> T>
    T& Add() {
        T* component = new T;
        Attach(*component);
        return *component;
    }
    void Attach(Component& component);  // takes ownership
    template <std::derived_from<Component> T>
    T& GetOrAdd() {
        T* component = Get<T>();
        return component ? *component : Add<T>();
    }

    template <class T>
    T* Get() const {
        for (Component* component : _components)
            if (T* wanted = dynamic_cast<T*>(component)) return wanted;
        return nullptr;
    }
    // GetInChildren, GetInParents and GetAll also search the object itself.
    template <class T>
    T* GetInChildren(Inactive inactive = Inactive::Skip) const {
        T* found = nullptr;
        const auto visit = [&found](const GameObject& object) {
            found = object.Get<T>();
            return found != nullptr;
        };
        if (inactive == Inactive::Include || Shown()) VisitSubtree(inactive, visit);
        return found;
    }
    template <class T>
    T* GetInParents() const {
        for (const GameObject* object = this; object; object = object->_parent)
            if (T* wanted = object->Get<T>()) return wanted;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> all;
        if (inactive == Inactive::Skip && !Shown()) return all;
        VisitSubtree(inactive, [&all](const GameObject& object) {
            for (Component* component : object._components)
                if (T* wanted = dynamic_cast<T*>(component)) all.push_back(wanted);
            return false;
        });
        return all;
    }
    const std::vector<Component*>& Components() const { return _components; }

private:
    friend class Lifecycle;
    friend class Scene;
    friend struct TemplatePlan;

    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale = Vector3::One();
    };

    explicit GameObject(std::string name) : _name(std::move(name)) {}
    ~GameObject() override = default;

    bool Shown() const;  // like Active(), but also true while the object is being built or destroyed
    const Pose& WorldPose() const;
    Quaternion ToLocalRotation(Quaternion worldRotation) const;
    Pose ToLocalPose(const Pose& worldPose) const;
    void MarkPoseChanged();
    void NotifyHierarchyChanged();
    void Unlink();  // removes the object from its parent or, if it has none, from its scene
    void LinkTo(GameObject* parent, Scene& scene);
    void SetScene(Scene& scene);  // also for all children
    std::vector<GameObject*>& Siblings() const;

    // Visits the object and its children, depth first, until the visitor returns true. Returns false if the
    // visitor never did.
    template <class Visitor>
    bool VisitSubtree(Inactive inactive, const Visitor& visit) const {
        if (visit(*this)) return true;
        for (const GameObject* child : _children)
            if ((inactive == Inactive::Include || child->_activeSelf) && child->VisitSubtree(inactive, visit))
                return true;
        return false;
    }

    std::string _name;
    std::string _tag;
    Layer _layer;
    bool _activeSelf = true;
    // True while the object is being built or destroyed. None of its components and children is active then.
    bool _dormant = false;
    mutable bool _isWorldPoseValid = false;
    Scene* _scene = nullptr;
    GameObject* _parent = nullptr;
    std::vector<GameObject*> _children;
    std::vector<Component*> _components;
    Pose _localPose;
    mutable Pose _worldPose;
};

}  // namespace Orvanta
