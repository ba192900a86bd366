#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "rules/Progress.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// Registers the function that handles a unary call:
//
//     void PuzzleRespawn(Account& account, const PuzzleRespawnRequest& request, PuzzleRespawnResponse&) {
//         account.State.set_dailypuzzlelifecount(account.State.dailypuzzlelifecount() - 1);
//     }
//     const CallHandler puzzleRespawn(Calls::Puzzle::PuzzleRespawn, PuzzleRespawn);
//
// CallDispatcher authenticates the caller and saves the changes. Responses with a field `userstate` get the
// account's state.
class CallHandler {
public:
    template <class Request, class Response>
    CallHandler(UnaryCall<Request, Response> call, void (*handler)(Account&, const Request&, Response&)) {
        Register(call.Path, [handler](Account& account, const std::string& text) {
            Response response;
            handler(account, Parsed<Request>(text), response);
            UnlockRewards(account.State);
            if constexpr (requires { response.mutable_userstate(); })
                *response.mutable_userstate() = account.State;
            return response.SerializeAsString();
        });
    }

    using Function = std::function<std::string(Account&, const std::string& request)>;
    static const Function* Find(std::string_view path);  // null if the backend doesn't support the call

private:
    static void Register(std::string_view path, Function function);
};

}  // namespace Orvanta::Backend
