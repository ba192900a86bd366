#pragma once

#include "hosted/Analytics.h"

namespace Orvanta::Analytics {

// Posted by LogEvent. SendAnalytics.cpp adds the data of the player and sends it.
struct Event {
    std::string_view Name;
    Parameters Values;
};

}  // namespace Orvanta::Analytics
