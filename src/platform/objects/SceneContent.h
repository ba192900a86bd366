#pragma once

#include <memory>

#include "assets/AssetKind.h"

namespace Orvanta {

struct TemplatePlan;

// The initial objects of a scene, from a file. Each object is either described in the file, in the same way
// as in a template file, or is a copy of a template.
//
//     { "objects": [ { "name": "Music", "components": [ ... ] }, { "template": "level/gate", "position": [3, 0] } ] }
class SceneContent {
public:
    static constexpr AssetSource Source{.Extension = ".scene.json"};
    static SceneContent FromFile(const AssetFile& file);

    const TemplatePlan& Plan() const { return *_plan; }

private:
    std::shared_ptr<const TemplatePlan> _plan;
};

}  // namespace Orvanta
