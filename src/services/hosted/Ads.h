#pragma once

#include <string>

#include "ports/Port.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Advertisements. A desktop has none: nobody has to watch one, and nobody gets anything for it.
class AdService {
public:
    virtual ~AdService() = default;
    virtual bool HasAds() { return false; }
    virtual Task<> ShowInterstitial() { return {}; }
    // Whether he has watched it to its end. The service tells the backend, which grants what the task promises.
    virtual Task<bool> ShowRewardedVideo(std::string /*taskId*/, std::string /*userId*/) {
        const TaskSource<bool> watched;
        watched.Set(false);
        return watched;
    }
};

inline const Port<AdService> Ads;

}  // namespace Orvanta
