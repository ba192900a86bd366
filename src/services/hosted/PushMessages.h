#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Messages that reach players who aren't playing.
class PushMessages : public HostedService {
public:
    virtual std::string Token() { return {}; }  // by which the backend reaches this device; empty if it can't
    // On this device, so many seconds from now, even if the game is closed by then.
    virtual void SendNotification(std::string /*title*/, std::string /*message*/, double /*delay*/) {
        throw NotAvailable("Notifications");
    }
    // What goes to everybody who listens there: "/topics/general".
    virtual Task<> SubscribeTo(std::string /*topic*/) {
        throw NotAvailable("Push messages");
        co_return;
    }
};

inline const Pluggable<PushMessages> Push;

}  // namespace Orvanta
