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

// The checked content of a template or scene file: a list of objects, parents before their children, with
// their components and the initial values of these.
struct TemplatePlan {
    static constexpr int None = -1;

    // Where the value of a field comes from: this template's own file, or the file of a template that it
    // includes.
    struct Source {
        std::shared_ptr<const TemplateFile> File;
        const Json* Value;
        int Scope;  // the object to which paths in the value are relative; None in a scene file
    };
    struct Field {
        const ComponentType::Field* Target;
        std::vector<Source> Sources;  // read in this order; later ones replace what they contain
        std::shared_ptr<void> Value;  // null if it contains references, which differ in each copy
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

    // Returns the object at a path like "Model/Arm" below the start, or the start itself for ".". If the
    // start is None, the path begins with an object without a parent.
    int Find(std::string_view path, int start) const;
    std::string PathOf(int object) const;

    // Returns the initial value of a field. References in the value lead to objects in `copies`, or are only
    // checked if `copies` is null.
    std::shared_ptr<void> ValueOf(const Field& field, int object, const Component& component,
        GameObject* const* copies, bool* hasReferences = nullptr) const;

    // Creates a copy of each object, in the order of the list, and sets its fields. The copies of objects
    // without a parent are dormant until Lifecycle::Wake.
    std::vector<GameObject*> Build(Scene& scene, GameObject* parent) const;

private:
    void SetFields(
        Orvanta::Component& copy, const Component& component, int object, GameObject* const* copies) const;
};

}  // namespace Orvanta
