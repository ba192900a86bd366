#pragma once

#include <functional>
#include <memory>

#include "assets/AssetKind.h"
#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct TemplatePlan;

// An object with its components and children that is described by a file. The file is read and checked once;
// then the template can create any number of copies:
//
//     const Asset<Template> bell = Assets().Load<Template>("templates/bell");
//     GameObject& copy = bell->Create({3, 0});
//
// The example below uses everything that a file can set. "bar" is a field that refers to a child, or to a
// component of that child. The second child is a copy of the template "lamp", with a changed component in its
// child "Bulb":
//
//     { "name": "Gate", "tag": "Exit", "layer": "Ground", "active": true,
//       "position": [0, 2], "rotation": [0, 0, 90], "scale": [1, 1, 1],
//       "components": [ { "type": "Gate", "enabled": true, "bar": "Frame/Bar" } ],
//       "children": [
//         { "name": "Frame", "children": [ { "name": "Bar" } ] },
//         { "template": "templates/lamp", "position": [1, 0],
//           "changes": { "Bulb": { "components": [ { "type": "Glow", "power": 2 } ] } } } ] }
class Template {
public:
    static constexpr AssetSource Source{.Extension = ".template.json"};
    static Template FromFile(const AssetFile& file);

    // Called when the copy is complete and its fields are set, but before the first OnCreated.
    using Preparation = std::function<void(GameObject& copy)>;

    // Creates a copy with the pose from the template file and a name like "Bell(Clone)". The copy is a child
    // of the parent or, without a parent, in the active scene.
    GameObject& Create(GameObject* parent = nullptr, const Preparation& prepare = {}) const;
    // Creates a copy at this position and rotation in the world.
    GameObject& Create(Vector3 position, Quaternion rotation = {}, GameObject* parent = nullptr) const;

    const TemplatePlan& Plan() const { return *_plan; }

private:
    explicit Template(TemplatePlan plan);

    std::shared_ptr<const TemplatePlan> _plan;
};

}  // namespace Orvanta
