/*
 * Awaits a sign-in and reports its outcome as a bool, after showing a text for the failures that
 * need one. TextKeyFor picks that text by the type of the error first and, for an RpcError, by its
 * status code.
 */
#include "settings/ExternalSignIn.h"

#include "connection/calls/RpcError.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/AccountProvider.h"
#include "interfaces/Screens.h"
#include "web/WebRequest.h"

namespace Orvanta {

// Returns the key of the text that explains the error. This is `alreadyLinkedKey` if the external account
// belongs to another player, and `unknownErrorKey` if the error is unknown.
static std::string_view TextKeyFor(
    const std::exception& error, std::string_view unknownErrorKey, std::string_view alreadyLinkedKey) {
    if (dynamic_cast<const WebError*>(&error)) return "sign_in_no_answer";
    if (dynamic_cast<const NotAvailable*>(&error)) return "sign_in_not_here";
    const auto* rpcError = dynamic_cast<const RpcError*>(&error);
    // Without a status code there is nothing more to tell the errors apart by.
    if (!rpcError) return unknownErrorKey;
    switch (rpcError->Code) {
        case StatusCode::AlreadyExists:
            return alreadyLinkedKey;
        case StatusCode::ResourceExhausted:
            return "title_too_many_players";
        case StatusCode::Unavailable:
        case StatusCode::DeadlineExceeded:
            return "sign_in_no_answer";
        default:
            return unknownErrorKey;
    }
}

// Both keys are views that are read only after the wait, so their characters must outlive the
// task, as those of string literals do.
Task<bool> SignInOrExplain(
    Task<> signIn, std::string_view unknownErrorKey, std::string_view alreadyLinkedKey) {
    std::string_view textKey;
    try {
        co_await signIn;
        co_return true;
    } catch (const Cancelled&) {
        co_return false;
    } catch (const SignInDeclined&) {
        textKey = "sign_in_nobody";
    } catch (const std::exception& error) {
        // The log gets the exception itself, because the player's text may only say that the error
        // is unknown.
        LogCurrentException("Can't sign in with an external account");
        textKey = TextKeyFor(error, unknownErrorKey, alreadyLinkedKey);
    }
    Screens->Announce(LocalizationManager::Get(textKey));
    co_return false;
}

}  // namespace Orvanta
