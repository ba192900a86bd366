#pragma once

#include <vector>

#include "assets/AssetKind.h"
#include "level/editor/EditedMap.h"
#include "objects/Component.h"

namespace Orvanta {

class Template;

// Displays runners at the start of the map in the level editor, so that players see how large runners are.
// The player's own runner is there, and rivals if it is a map for battle runs.
class StartingRunners final : public Component {
public:
    void StandAtStart(const EditedMap& map);  // moves the runners to the start of the map

private:
    // Creates the player's runner, and rivals until there are `count` runners. Does nothing if these runners
    // are there already.
    void CreateRunners(int heroId, int skinId, size_t count);

    Asset<Template> _runner;
    TEMPLATE_FIELDS(_runner)

    int _heroId = 0, _skinId = 0;                // the player's runner
    std::vector<Ref<GameObject>> _runnerPlaces;  // the parents of the runners' models
};

}  // namespace Orvanta
