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
// their components and the initial values of the components' fields.
//
// An object is identified by its index in the list, and None is the index of no object.
struct TemplatePlan {
    static constexpr int None = -1;

    // A value in a file: the file of this template, or that of a template that it includes.
    struct Source {
        std::shared_ptr<const TemplateFile> File;
        const Json* Value;
        int StartObjectIndex;  // the object at which paths in the value start; None in a scene file
    };
    struct Field {
        const ComponentType::Field* Target;
        std::vector<Source> Sources;  // read in this order: later ones replace what earlier ones have set
        // The value for all copies, read in advance. Null if it contains references, which differ in each
        // copy.
        std::shared_ptr<void> ValueForAllCopies;
    };
    struct FieldValue {
        std::shared_ptr<void> Value;
        bool HasReferences = false;  // the value refers to objects or components
    };
    struct PlannedComponent {
        const ComponentType* Type;
        bool Enabled = true;
        std::vector<Field> Fields;
    };
    struct PlannedObject {
        int Parent = None;
        std::string Name, Tag;
        Layer InLayer;
        bool Active = true;
        Vector3 Position;
        Quaternion Rotation;
        Vector3 Scale = Vector3::One();
        std::vector<PlannedComponent> Components;
    };

    std::vector<PlannedObject> Objects;

    // Returns the object at a path such as "Model/Arm" below the start, or the start itself for ".". If the
    // start is None, the path begins with an object without a parent. Returns None if there is no object at
    // the path.
    int Find(std::string_view path, int start) const;
    std::string PathOf(int objectIndex) const;

    // Reads the initial value of a field from its sources. References in the value lead to objects in
    // `copies`, which has a copy of each object. If `copies` is null, references are only checked.
    FieldValue ReadField(const Field& field, int objectIndex, const PlannedComponent& component,
        GameObject* const* copies = nullptr) const;

    // Creates a copy of each object, in the order of the list, and sets its fields. The copies of objects
    // without a parent in this plan become children of `parent`, and are inactive until Lifecycle::OnBuilt.
    std::vector<GameObject*> Build(Scene& scene, GameObject* parent = nullptr) const;

private:
    void SetFields(
        Component& copy, const PlannedComponent& component, int objectIndex, GameObject* const* copies) const;
};

}  // namespace Orvanta
