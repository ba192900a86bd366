#pragma once

#include <vector>

#include "assets/AssetKind.h"
#include "level/editor/EditedMap.h"
#include "objects/Component.h"

namespace Orvanta {

class Template;

// Whoever builds a map sees how large runners are: the player's own one stands at the start, among rivals if the race has some.
class StartingRunners final : public Component {
public:
    void StandAtStart(const EditedMap& map);  // wherever that is

private:
    void Invite(int heroId, int skinId, size_t count);

    Asset<Template> _runner;
    TEMPLATE_FIELDS(_runner)

    int _heroId = 0, _skinId = 0;  // the player's
    std::vector<Ref<GameObject>> _places;
};

}  // namespace Orvanta
