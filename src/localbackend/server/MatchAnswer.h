#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// The match that a game server was started for. It can speak of no other.
struct HeldMatch {
    int64_t Number = 0;
    Moment Now;
    Database& Store;
    // Does something with the account of one who took part, and saves it.
    std::function<void(const std::string& uid, const std::function<void(Account&)>& work)> With;
};

// What answers a game server, as an Answer does players. A stream gets one answer, when all has been said.
//
//     void Standby(HeldMatch& match, const StandbyRequest&, StandbyResponse& orders) { ... }
//     const MatchAnswer standby(Calls::Orchestrator::Standby, Standby);
class MatchAnswer {
public:
    template <template <class, class> class Call, class Request, class Response>
    MatchAnswer(Call<Request, Response> call, void (*answer)(HeldMatch&, const Request&, Response&)) {
        Register(call.Path, [answer](HeldMatch& match, const std::string& asked) {
            Response response;
            answer(match, Parsed<Request>(asked), response);
            return response.SerializeAsString();
        });
    }

    using Handler = std::function<std::string(HeldMatch&, const std::string& request)>;
    static const Handler* To(std::string_view path);  // none if it isn't a game server's

private:
    static void Register(std::string_view path, Handler handler);
};

}  // namespace Orvanta::Backend
