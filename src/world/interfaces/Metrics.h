#pragma once

#include <string_view>

#include "interfaces/Pluggable.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Collects statistics for the game's designers: what players do in matches, how often and for how long. Only
// game servers of regions that store these statistics have an implementation.
class MetricsInterface {
public:
    virtual ~MetricsInterface() = default;
    virtual void Count(PlayerRef /*player*/, std::string_view /*metric*/) {}  // adds 1
    virtual void Record(PlayerRef /*player*/, std::string_view /*metric*/, std::string_view /*value*/) {}
    virtual void AddTime(PlayerRef /*player*/, std::string_view /*metric*/, double /*seconds*/) {}
};

inline const Pluggable<MetricsInterface> Metrics;

}  // namespace Orvanta
