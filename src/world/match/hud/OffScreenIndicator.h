#pragma once

#include <string>

#include "show/Drawn.h"

namespace Orvanta {

// An object that players should find: while it is out of view, an indicator at the edge of the screen points
// to it.
class OffScreenIndicator final : public Drawn<OffScreenIndicator> {
public:
    std::string Icon;  // name of a sprite

private:
    TEMPLATE_FIELDS(Icon)
};

}  // namespace Orvanta
