#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Notifications for players who don't have the game open.
class PushMessages : public HostedService {
public:
    // Returns the token with which the backend sends messages to this device. Empty if the device can't get
    // messages.
    virtual std::string Token() { return {}; }
    // Shows a notification on this device after `delay` seconds, even if the game is closed by then.
    virtual void SendNotification(std::string /*title*/, std::string /*message*/, double /*delay*/) {
        throw NotAvailable("Notifications");
    }
    // Subscribes this device to the messages of a topic, such as "/topics/general".
    virtual Task<> SubscribeTo(std::string /*topic*/) {
        throw NotAvailable("Push messages");
        co_return;
    }
};

inline const Pluggable<PushMessages> Push;

}  // namespace Orvanta
