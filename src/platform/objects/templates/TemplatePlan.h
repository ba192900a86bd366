#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "core/Quaternion.h"
#include "objects/Layer.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

struct TemplateFile;

// What a template or a scene file comes to once it is read and checked: objects, parents before their children,
// and the values that their components begin with.
struct TemplatePlan {
    static constexpr int None = -1;

    struct Reading {
        std::shared_ptr<const TemplateFile> File;
        const nlohmann::ordered_json* Value;
        int Scope;  // the object that its references start from; None in a scene
    };
    struct Field {
        const ComponentType::Field* Target;
        std::vector<Reading> Readings;  // those of including templates on top
        std::shared_ptr<void> Value;
        bool HasReferences;  // and so is read again for every copy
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

    // "Model/Arm" below the start, "." the start itself; below None are the objects without a parent.
    int Find(std::string_view path, int start) const;

    std::vector<Object> Objects;
};

}  // namespace Orvanta
