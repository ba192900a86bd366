#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Json.h"
#include "core/Quaternion.h"
#include "objects/Layer.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

class Scene;
struct TemplateFile;

// What a template or a scene file comes to once it is read and checked: objects, parents before their children,
// and the values that their components begin with.
struct TemplatePlan {
    static constexpr int None = -1;

    // A value in a file, which may be that of an included template.
    struct Reading {
        std::shared_ptr<const TemplateFile> File;
        const Json* Value;
        int Scope;  // the object that its references start from; None in a scene
    };
    struct Field {
        const ComponentType::Field* Target;
        std::vector<Reading> Readings;  // one over the other
        std::shared_ptr<void> Value;    // none if it has references: every copy has others
    };
    struct Component {
        const ComponentType* Type;
        bool Enabled = true;
        std::vector<Field> Fields;
    };
    struct Object {
        int Parent = None;
        std::string Name, Tag;
        Layer InLayer;
        bool Active = true;
        Vector3 Position;
        Quaternion Rotation;
        Vector3 Scale = Vector3::One();
        std::vector<Component> Components;
    };

    std::vector<Object> Objects;

    // "Model/Arm" below the start, "." the start itself; below None are the objects without a parent.
    int Find(std::string_view path, int start) const;
    std::string PathOf(int object) const;

    // What a field of this object's component is given.
    std::shared_ptr<void> ValueOf(const Field& field, int object, const Component& component,
        GameObject* const* copies, bool* hasReferences = nullptr) const;

    // Copies of all objects with their fields set, in this order. Those without a parent here are dormant.
    std::vector<GameObject*> Build(Scene& scene, GameObject* parent) const;
};

}  // namespace Orvanta
