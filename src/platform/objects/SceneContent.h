#pragma once

#include <memory>

#include "assets/AssetKind.h"

namespace Orvanta {

struct TemplatePlan;

// What a scene holds when it is loaded: a file with a list of objects, each described as in a template or a copy
// of one.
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
