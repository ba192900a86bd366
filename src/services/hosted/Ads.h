#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Advertisements. Without any, nobody has to watch one, and nobody gets anything for it.
class AdService : public HostedService {
public:
    virtual Task<> ShowInterstitial() {
        throw NotAvailable("Advertisements");
        co_return;
    }
    // Whether it was watched to its end. The service tells the backend, which grants what the task promises.
    virtual Task<bool> ShowRewardedVideo(std::string /*taskId*/, std::string /*userId*/) {
        throw NotAvailable("Advertisements");
        co_return false;
    }
};

inline const Pluggable<AdService> Ads;

}  // namespace Orvanta
