#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// The match that the calling game server runs. `Store` and `WithAccount` give access to all accounts, so
// handlers must check who takes part in the match.
struct MatchContext {
    int64_t Number = 0;
    Moment Now;
    Database& Store;
    // Calls `work` with the account of a player and saves the account. `uid` consists of the ids of the
    // player and the device: "kim:a1b2".
    std::function<void(const std::string& uid, const std::function<void(Account&)>& work)> WithAccount;
};

// Registers the function that handles a call from game servers, like CallHandler for players. For a stream,
// the function is called with each message. Its responses are ignored, and the game server gets a single,
// empty response at the end.
//
//     void Standby(MatchContext& match, const StandbyRequest&, StandbyResponse& orders) { ... }
//     const MatchHandler standby(Calls::Orchestrator::Standby, Standby);
class MatchHandler {
public:
    template <template <class, class> class Call, class Request, class Response>
    MatchHandler(Call<Request, Response> call, void (*handler)(MatchContext&, const Request&, Response&)) {
        Register(call.Path, [handler](MatchContext& match, const std::string& text) {
            Response response;
            handler(match, Parsed<Request>(text), response);
            return response.SerializeAsString();
        });
    }

    using Function = std::function<std::string(MatchContext&, const std::string& request)>;
    static const Function* Find(std::string_view path);  // null if it isn't a call for game servers

private:
    static void Register(std::string_view path, Function function);
};

}  // namespace Orvanta::Backend
