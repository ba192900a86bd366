#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Shows advertisements. By default, there are no advertisements, so players never have to watch one, and
// can't get rewards for watching one.
class AdService : public HostedService {
public:
    virtual Task<> ShowInterstitial() {
        throw NotAvailable("Advertisements");
        co_return;
    }
    // Returns whether the player has watched the video to its end. If so, the service notifies the backend,
    // which makes the reward of the task `taskId` claimable.
    virtual Task<bool> ShowRewardedVideo(std::string /*taskId*/, std::string /*userId*/) {
        throw NotAvailable("Advertisements");
        co_return false;
    }
};

inline const Pluggable<AdService> Ads;

}  // namespace Orvanta
