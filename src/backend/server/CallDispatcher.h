#pragma once

#include <chrono>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "core/GameInstance.h"
#include "data/constants/SupplyConsts.h"
#include "identity/SignIns.h"
#include "matches/GameServers.h"
#include "server/MatchHandler.h"
#include "store/Account.h"
#include "store/Database.h"

namespace Orvanta::Backend {

// Authenticates and handles the calls and stream messages of players and game servers, one at a time. If a
// call or message fails with an exception, its changes to the database are rolled back. Thread-safe.
class CallDispatcher {
public:
    CallDispatcher(const std::string& file, std::chrono::seconds tokenLifetime);

    struct Call {
        std::string Path, Token, Request;
        std::string Id;  // the same when the client repeats a call that got no response
        std::string Address = LoopbackAddress;  // of the client
        std::string Device = {};                // the client's own id for its device
        std::string Pass = {};                  // authenticates game servers that have no match yet
    };
    std::string Handle(const Call& call);  // returns the response
    // Must be called before Handle. Calls `onReady` when Handle can be called. Usually, that is at once. But
    // if a player signs in with an account of another service, this function may first have to download the
    // public keys that Handle needs to verify the sign-in. It then calls `onReady` from another thread.
    void Prepare(const Call& call, const std::function<void()>& onReady);
    void StopWaiting() { _keys.End(); }  // calls `onReady` of all calls that are being prepared

    struct Caller {
        std::string Path = {};       // of the stream; empty for unary calls
        std::string PlayerId = {};   // empty for game servers
        std::string ServerKey = {};  // the key of a game server; empty for players
        std::string StreamId = {};   // empty for unary calls and game servers
        std::string Address = LoopbackAddress, Device = {};
    };
    Caller OpenStream(const Call& call);  // checks the token, which may expire while the stream is open
    // HandleMessage and PollStream return the messages to send to the client. PollStream sets `endsStream` if
    // the stream must end after these messages.
    std::vector<std::string> HandleMessage(const Caller& caller, const std::string& message);
    std::vector<std::string> PollStream(const Caller& caller, bool& endsStream);
    void CloseStream(const Caller& caller);

    SupplyConsts Rules();  // returns the game's table, which has the limits for clients

    // Must be called before matches can be started.
    void ConfigureGameServers(GameServers::Settings settings);
    // Returns the ports at which the game servers of running matches expect the backend. If a match began
    // under an earlier backend process, that is the port of that process.
    std::vector<int> ExpectedPorts();

private:
    // All private functions require that the caller has locked _guard.

    // Calls `work` and returns its result. If the database is damaged, repairs it and calls `work` once more.
    // `callPath` is only logged.
    template <class Work>
    auto RunWithDatabaseRepair(const std::string& callPath, const Work& work);
    std::string HandleWhileLocked(const Call& call);
    Caller OpenStreamWhileLocked(const Call& call);
    std::string HandleSignIn(const Call& call);
    std::string HandleMatchCall(const Call& call, const MatchHandler::Function& handler);
    std::string HandlePlayerCall(const Call& call);
    void HandleServerMessage(
        const std::string& serverKey, const std::string& message, const MatchHandler::Function& handler);
    bool IsFromWaitingServer(const Call& call);
    MatchContext ContextOf(int64_t matchNumber);
    void WithAccount(const Caller& caller, const std::function<void(Account&)>& work);
    // Calls `work` with the caller's account, in a transaction. If the database is damaged, repairs it and
    // tries once more.
    void HandleStream(const Caller& caller, const std::function<void(Account&)>& work);
    void StoreResponse(
        std::string_view response, std::string_view playerId, std::string_view callId, Moment now);

    GameInstance _game;  // with the game's tables, as the backend has loaded them
    std::mutex _guard;
    Database _store;
    PublishedKeys _keys;
    SignIns _signIns;
    bool _acceptsRemoteClients = false;  // from other machines
};

}  // namespace Orvanta::Backend
