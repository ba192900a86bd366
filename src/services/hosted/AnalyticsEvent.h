#pragma once

#include "hosted/Analytics.h"

namespace Orvanta::Analytics {

// Something that players do. Whoever knows the player and the region tells of it there.
struct Event {
    std::string_view Name;
    Parameters With;
};

}  // namespace Orvanta::Analytics
