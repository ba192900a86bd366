/*
 * Waits for a sign-in and turns its outcome into true, a silent false, or a false with a message.
 * ReasonOf maps the backend's status codes to text keys, and an empty key stands for an error
 * without a text of its own.
 */
#include "settings/AccountElsewhere.h"

#include "connection/calls/RpcError.h"
#include "core/Log.h"
#include "hosted/AccountProvider.h"
#include "interfaces/Screens.h"
#include "web/WebRequest.h"

namespace Orvanta {

static std::string_view ReasonOf(const RpcError& error, std::string_view taken) {
    switch (error.Code) {
        case StatusCode::AlreadyExists:
            return taken;
        case StatusCode::ResourceExhausted:
            return "title_too_many_players";
        case StatusCode::Unavailable:
        case StatusCode::DeadlineExceeded:
            return "sign_in_no_answer";
        default:
            return {};
    }
}

// `taken` is only a view that is read after the wait, so its characters must outlive the task.
Task<bool> SignInOrExplain(Task<> signIn, LocalizationKey failed, std::string_view taken) {
    std::string_view reason;
    try {
        co_await signIn;
        co_return true;
    } catch (const Cancelled&) {
        co_return false;
    } catch (const SignInDeclined&) {
        reason = "sign_in_nobody";
    } catch (const std::exception& error) {
        LogCurrentException("An account elsewhere opens none here");
        if (const auto* refusal = dynamic_cast<const RpcError*>(&error)) reason = ReasonOf(*refusal, taken);
        if (dynamic_cast<const WebError*>(&error)) reason = "sign_in_no_answer";
        if (dynamic_cast<const NotAvailable*>(&error)) reason = "sign_in_not_here";
    }
    // The reason is still empty after, for example, an RpcError with another status code. The
    // caller's `failed` text is then shown.
    Screens->Announce(reason.empty() ? LocalizationManager::Get(failed) : LocalizationManager::Get(reason));
    co_return false;
}

}  // namespace Orvanta
