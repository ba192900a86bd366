#include "app/Desktop.h"
#include "app/WindowEvents.h"
#include "events/EventBus.h"
#include "hosted/PushMessages.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Shows notifications on the desktop. The game shows them itself, so they only appear while it is running.
class DesktopNotifications final : public PushMessages {
    void SendNotification(std::string title, std::string message, double delay) override {
        Send(std::move(title), std::move(message), delay);
    }
    static Task<> Send(std::string title, std::string message, double delay) {
        if (delay > 0) co_await UnscaledDelay(delay);
        ShowNotification(title, message);
    }
};

PerGameInstance<DesktopNotifications> notifications;
const PermanentListener<WindowOpenedEvent> plugNotifications(
    [](const WindowOpenedEvent&) { Push.Plug(*notifications); });

}  // namespace

}  // namespace Orvanta
