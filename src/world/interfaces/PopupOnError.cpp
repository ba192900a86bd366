/*
 * Turns the failure of a task into a log entry, a message on the screen and the result false,
 * instead of an exception for the caller.
 */
#include "interfaces/PopupOnError.h"

#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "storage/DataFolder.h"

namespace Orvanta::Utils {

Task<bool> PopupOnErrorAsync(
    Task<> task, std::string message, std::function<void()> onClose, bool replacesOthers) {
    try {
        co_await task;
        co_return true;
    } catch (...) {
        // Logs the original message, even if FailureText then shows the player another one.
        LogCurrentException(message);
    }
    Screens->Announce(FailureText(message), std::move(onClose), replacesOthers);
    co_return false;
}

std::string FailureText(std::string message) {
    return CanWriteDataFolder() ? message
                                : Format(LocalizationManager::Get("error_msg_cannot_save"), DataFolder());
}

}  // namespace Orvanta::Utils
