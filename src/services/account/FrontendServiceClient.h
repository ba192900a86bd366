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

// Posted when the shop's products have been loaded into DataManager::Products.
struct CatalogEvent {};

// Makes the player's calls to the backend. The headers in `calls/` list them by service:
//
//     Frontend::SelectHeroRequest request;
//     request.set_heroid("7");
//     const auto choice = FrontendServiceClient::Instance().Call(Calls::Hero::SelectHero, request);
//     co_await choice;
//
// If the response contains the player's account, UserDataManager has it when the call is done, and
// UserDataSyncEvent has been posted. A call that fails throws an RpcError and leaves the account in the
// UserDataManager as it was.
class FrontendServiceClient final : public Singleton<FrontendServiceClient> {
public:
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, Request request = {}, CancelToken cancel = {}) {
        const int64_t callNumber = ++_lastCall;
        const int64_t previousCallOfAccount = _callOfAccount;
        const Task<ResponsePtr> pendingResponse = CallUntyped(call.Path,
            std::make_shared<Request>(std::move(request)), Response::default_instance(), std::move(cancel));
        const ResponsePtr untypedResponse = co_await pendingResponse;
        Response& response = static_cast<Response&>(*untypedResponse);
        if constexpr (requires { response.userstate(); })
            UpdateAccount(response.userstate(), callNumber, previousCallOfAccount);
        co_return std::move(response);
    }

    template <class Request, class Response>
    Task<DuplexStream<Request, Response>> Open(StreamCall<Request, Response> call) {
        const Task<CallHeaders> authentication = AuthManager::Instance().EnsureValidToken();
        const CallHeaders headers = co_await authentication;
        const Task<GrpcChannel> opening = BackendLink::Instance().Open();
        const GrpcChannel channel = co_await opening;
        co_return channel.Open(call, headers);
    }

    // --- calls for which this class creates the request or converts the response

    // Fetches the whole account.
    Task<> Sync();
    Task<> TrySync();  // like Sync, but logs an RpcError instead of throwing it
    // Like Sync, but runs at most once per minute. Call this when a countdown in the account has ended. If
    // the device's clock is ahead of the backend's, the countdown has ended on the device, but not yet for
    // the backend. Without the limit, the game would then sync again and again.
    void SyncOncePerMinute();
    Task<Frontend::ClaimRewardsResponse> ClaimRewards(const std::vector<std::string>& taskIds);

    Task<> GetCatalog();  // loads the shop's products into DataManager::Products
    Task<> GetLayout();   // loads the arrangement of the products into DataManager::ShopLayoutData

    // Returns the stages by theme and document id, for example "Prologue" and "Prologue-01".
    using Stages = std::map<std::string, std::map<std::string, Commons::MapEntry>>;
    Task<Stages> GetStages(CancelToken cancel = {});
    // Returns today's puzzle, and sets DailyPuzzleExpirationTime.
    Task<Commons::MapEntry> GetDailyPuzzle(CancelToken cancel = {});
    DateTime DailyPuzzleExpirationTime;
    // Reports that a solo run begins, and returns its map with the current records. How the run ended is
    // reported by AccountInterface::PostRecord.
    Task<Commons::MapEntry> PostSingleModeEnter(MatchType match, std::string docId, CancelToken cancel = {});

private:
    using ResponsePtr = BackendLink::ResponsePtr;
    Task<ResponsePtr> CallUntyped(const char* path, BackendLink::RequestPtr request,
        const BackendLink::Message& responsePrototype, CancelToken cancel);
    void UpdateAccount(const Commons::UserState& state, int64_t callNumber, int64_t previousCallOfAccount);
    Task<> SyncWhileOutdated();
    void RefreshUIWithUserData(UserData account);

    // Calls are numbered in the order in which they begin.
    int64_t _lastCall = 0;
    int64_t _callOfAccount = 0;  // the call that returned the current account

    bool _isMaybeOutdated = false;  // the backend may have a newer account
    Task<> _accountSync;
    double _nextSyncTime = 0;  // before this time, SyncOncePerMinute does nothing
};

}  // namespace Orvanta
