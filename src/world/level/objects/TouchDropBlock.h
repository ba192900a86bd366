#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Falls apart a moment after somebody has touched it.
class TouchDropBlock : public Component {
public:
    virtual void StartDrop() = 0;
};

}  // namespace Orvanta
