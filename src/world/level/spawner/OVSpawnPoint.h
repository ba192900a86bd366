#pragma once

#include <vector>

#include "objects/Component.h"

namespace Orvanta {

// A spawn point for several runners, with a child object for the place of each.
class OVSpawnPoint final : public Component {
public:
    std::vector<Ref<GameObject>> ChildPoints;
};

}  // namespace Orvanta
