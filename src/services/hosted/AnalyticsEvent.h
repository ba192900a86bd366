#pragma once

#include "hosted/Analytics.h"

namespace Orvanta::Analytics {

// Posted by LogEvent. SendAnalytics.cpp adds data about the player and sends the event.
struct Event {
    std::string_view Name;
    Parameters Values;
};

}  // namespace Orvanta::Analytics
