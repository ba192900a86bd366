#pragma once

#include <vector>

#include "objects/Component.h"

namespace Orvanta {

// A spawn point for several runners. Each runner has a place of its own, which is a child object.
class OVSpawnPoint final : public Component {
public:
    std::vector<Ref<GameObject>> ChildPoints;
};

}  // namespace Orvanta
