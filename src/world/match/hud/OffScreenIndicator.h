#pragma once

#include <string>

#include "show/Drawn.h"

namespace Orvanta {

// An object to which an indicator at the edge of the screen points while the object is out of view.
class OffScreenIndicator final : public Drawn<OffScreenIndicator> {
public:
    std::string Icon;  // name of a sprite

private:
    TEMPLATE_FIELDS(Icon)
};

}  // namespace Orvanta
