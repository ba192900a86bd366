#pragma once

#include <vector>

#include "objects/Component.h"

namespace Orvanta {

// Where runners start together, each at a place of his own.
class OVSpawnPoint final : public Component {
public:
    std::vector<Ref<GameObject>> ChildPoints;
};

}  // namespace Orvanta
