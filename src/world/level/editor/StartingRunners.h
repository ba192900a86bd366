#pragma once

#include <vector>

#include "assets/AssetKind.h"
#include "level/editor/EditedMap.h"
#include "objects/Component.h"

namespace Orvanta {

class Template;

// Displays runners at the start of the map in the level editor, so that players see how large runners are.
// These are the player's own runner and, on maps for battle runs, rivals.
class StartingRunners final : public Component {
public:
    void StandAtStart(const EditedMap& map);  // moves the runners to the start of the map

private:
    // Creates `count` runners: the player's and rivals. Does nothing if the same runners exist already.
    void CreateRunners(int heroId, int skinId, size_t count);

    Asset<Template> _runner;
    TEMPLATE_FIELDS(_runner)

    int _heroId = 0, _skinId = 0;                // the player's runner
    std::vector<Ref<GameObject>> _runnerPlaces;  // the parents of the runners' models
};

}  // namespace Orvanta
