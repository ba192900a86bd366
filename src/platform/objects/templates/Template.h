#pragma once

#include <functional>
#include <memory>

#include "assets/AssetKind.h"
#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct TemplatePlan;

// An object with all that belongs to it, as a file describes it. Read and checked once, copied any number of
// times:
//
//     const Asset<Template> pad = Assets().Load<Template>("level/boost_pad");
//     GameObject& copy = pad->Create({3, 0});
//
// All that a file can say of an object. "bar" refers to one of its children or to a component there, and the
// lamp is a copy of another template, in which a child "Bulb" differs:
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

    // Gets the copy when all of it exists and its fields are set, but nothing in it is created or active yet.
    using Preparation = std::function<void(GameObject& copy)>;

    // A copy named "BoostPad(Clone)" below the parent, or else in the active scene, where the template's own
    // pose places it.
    GameObject& Create(GameObject* parent = nullptr, const Preparation& prepare = {}) const;
    // At this place in the world.
    GameObject& Create(Vector3 position, Quaternion rotation = {}, GameObject* parent = nullptr) const;

    const TemplatePlan& Plan() const { return *_plan; }

private:
    explicit Template(TemplatePlan plan);

    std::shared_ptr<const TemplatePlan> _plan;
};

}  // namespace Orvanta
