#pragma once

#include <map>
#include <string>
#include <vector>

#include "account/AuthManager.h"
#include "account/BackendLink.h"
#include "account/UserState.h"
#include "calls/Map.h"
#include "calls/Reward.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

// There is a new catalogue of the shop in DataManager::Products.
struct CatalogEvent {};

// Asks the backend in the name of the player. All calls that `calls/` lists go the same way:
//
//     Frontend::SelectHeroRequest request;
//     request.set_heroid("7");
//     const auto choice = FrontendServiceClient::Instance().Call(Calls::Hero::SelectHero, request);
//     co_await choice;
//
// If the answer has the player's account in it, UserDataManager has it by then, and screens have been told. A call that
// fails throws an RpcError and leaves everything as it was.
class FrontendServiceClient final : public Singleton<FrontendServiceClient> {
public:
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, Request request = {}, CancelToken cancel = {}) {
        const int64_t number = ++_lastCall;
        const Task<Answer> asked = Ask(call.Path, std::make_shared<Request>(std::move(request)),
            Response::default_instance(), std::move(cancel));
        const Answer kept = co_await asked;
        Response& answer = static_cast<Response&>(*kept);
        if constexpr (requires { answer.userstate(); }) Keep(answer.userstate(), number);
        co_return std::move(answer);
    }

    // The same, but what the player sees of the account stays as it was, until the next answer or Sync.
    template <class Request, class Response>
    Task<Response> Ask(UnaryCall<Request, Response> call, Request request = {}, CancelToken cancel = {}) {
        const Task<Answer> asked = Ask(call.Path, std::make_shared<Request>(std::move(request)),
            Response::default_instance(), std::move(cancel));
        const Answer answer = co_await asked;
        co_return std::move(static_cast<Response&>(*answer));
    }

    template <class Request, class Response>
    Task<DuplexStream<Request, Response>> Open(StreamCall<Request, Response> call) {
        const Task<CallHeaders> token = AuthManager::Instance().EnsureValidToken();
        const CallHeaders headers = co_await token;
        const Task<GrpcChannel> open = BackendLink::Instance().Open();
        const GrpcChannel channel = co_await open;
        co_return channel.Open(call, headers);
    }

    // --- calls that take or give something else than their messages

    Task<> Sync();
    Task<> TrySync();  // for those who can go on with the account as it was
    // For countdowns at their end, which would ask all the time if a clock is wrong: once a minute at most.
    void SyncNowAndThen();
    Task<Frontend::ClaimRewardsResponse> ClaimRewards(const std::vector<std::string>& taskIds);

    // What the shop has and how it is laid out: DataManager::Products and ShopLayoutData.
    Task<> GetCatalog();
    Task<> GetLayout();

    // By theme, then by the stage's whole name: "Prologue", "Prologue-01".
    using Stages = std::map<std::string, std::map<std::string, Commons::MapEntry>>;
    Task<Stages> GetStages(CancelToken cancel = {});
    // Today's, which ends at DailyPuzzleExpirationTime.
    Task<Commons::MapEntry> GetDailyPuzzle(CancelToken cancel = {});
    DateTime DailyPuzzleExpirationTime;
    // Before a run alone begins. AccountInterface::PostRecord tells how it went.
    Task<Commons::MapEntry> PostSingleModeEnter(MatchType match, std::string docId, CancelToken cancel = {});

private:
    using Answer = BackendLink::Answer;
    Task<Answer> Ask(const char* path, BackendLink::Question question,
        const BackendLink::Message& kindOfAnswer, CancelToken cancel);
    void Keep(const Commons::UserState& state, int64_t number);
    Task<> GetNewest();
    void RefreshUIWithUserData(UserData account);

    int64_t _lastCall = 0, _lastKept = 0;
    int64_t _askedBefore = 0;  // up to this one, calls had been asked when that answer came
    bool _isUnsure = false;    // whether the account is the newest
    Task<> _newest;
    double _nextSync = 0;
};

}  // namespace Orvanta
