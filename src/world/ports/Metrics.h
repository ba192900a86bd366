#pragma once

#include <string_view>

#include "network/PlayerRef.h"
#include "ports/Port.h"

namespace Orvanta {

// How often players do what, and for how long: designers want to know it. Only the servers of a region that gathers this listen.
class MetricsPort {
public:
    virtual ~MetricsPort() = default;
    virtual void Count(PlayerRef /*player*/, std::string_view /*what*/) {}
    virtual void Tell(PlayerRef /*player*/, std::string_view /*what*/, std::string_view /*which*/) {
    }  // each time
    virtual void AddTime(PlayerRef /*player*/, std::string_view /*what*/, double /*seconds*/) {}
};

inline const Port<MetricsPort> Metrics;

}  // namespace Orvanta
