#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "rules/Progress.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// What answers a call, registered where it is written:
//
//     void PuzzleRespawn(Account& account, const PuzzleRespawnRequest& request, PuzzleRespawnResponse&) {
//         account.State.set_dailypuzzlelifecount(account.State.dailypuzzlelifecount() - 1);
//     }
//     const Answer puzzleRespawn(Calls::Puzzle::PuzzleRespawn, PuzzleRespawn);
//
// Accounts does the rest: it finds out who calls, and keeps what has changed. The account's state is put into every
// answer that has a place for it.
class Answer {
public:
    template <class Request, class Response>
    Answer(UnaryCall<Request, Response> call, void (*answer)(Account&, const Request&, Response&)) {
        Register(call.Path, [answer](Account& account, const std::string& asked) {
            Response response;
            answer(account, Parsed<Request>(asked), response);
            OpenRewards(account.State);
            if constexpr (requires { response.mutable_userstate(); })
                *response.mutable_userstate() = account.State;
            return response.SerializeAsString();
        });
    }

    using Handler = std::function<std::string(Account&, const std::string& request)>;
    static const Handler* To(std::string_view path);  // none if the backend can't do this yet

private:
    static void Register(std::string_view path, Handler handler);
};

}  // namespace Orvanta::Backend
