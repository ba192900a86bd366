#pragma once

#include <string>

#include "show/Drawn.h"

namespace Orvanta {

// Something that players are led to as long as they don't see it.
class OffScreenIndicator final : public Drawn<OffScreenIndicator> {
public:
    std::string Icon;  // a picture

private:
    TEMPLATE_FIELDS(Icon)
};

}  // namespace Orvanta
