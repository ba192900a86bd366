#pragma once

#include <string_view>

#include "interfaces/Pluggable.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// How often players do what, and for how long: designers want to know it. Only the servers of a region that gathers this listen.
class MetricsInterface {
public:
    virtual ~MetricsInterface() = default;
    virtual void Count(PlayerRef /*player*/, std::string_view /*what*/) {}
    virtual void Record(PlayerRef /*player*/, std::string_view /*what*/, std::string_view /*which*/) {
    }  // each time
    virtual void AddTime(PlayerRef /*player*/, std::string_view /*what*/, double /*seconds*/) {}
};

inline const Pluggable<MetricsInterface> Metrics;

}  // namespace Orvanta
