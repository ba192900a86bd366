#include "server/CallDispatcher.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "calls/Identity.h"
#include "calls/Orchestrator.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "matches/Matches.h"
#include "rules/Lookups.h"
#include "rules/Players.h"
#include "rules/TimePassed.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "server/CallHandler.h"
#include "server/MatchHandler.h"
#include "server/StreamHandler.h"
#include "storage/FolderLock.h"
#include "store/BackendFolder.h"
#include "store/OpenStreams.h"
#include "store/Secrets.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta::Backend {

CallDispatcher::CallDispatcher(const std::string& file, std::chrono::seconds tokenLifetime)
    : _store(file),
      _signIns(_store, _keys, tokenLifetime) {
    const GameInstance::Scope scope(_game);
    *BackendFolder = file.substr(0, file.rfind('/'));
    DataManager::Load();
    RebuildOutdatedLookupTables(_store);
}

void CallDispatcher::Prepare(const Call& call, const std::function<void()>& onReady) {
    if (call.Path != Calls::Identity::SignIn.Path) return onReady();
    identity::SignInRequest request;
    request.ParseFromString(call.Request);
    const bool usesExternalAccount = !request.provider().empty();
    if (!usesExternalAccount) return onReady();
    PublishedKeys::KeyId keyId;  // of the service's public key, with which Handle verifies the sign-in
    try {
        const std::lock_guard lock(_guard);
        const GameInstance::Scope scope(_game);
        keyId = SignIns::KeyOf(request);
    } catch (const Refusal&) {
        return onReady();  // Handle reports the error
    }
    _keys.Fetch(keyId, call.Address, onReady);
}

template <class Work>
auto CallDispatcher::RunWithDatabaseRepair(const std::string& callPath, const Work& work) {
    try {
        return work();
    } catch (const Database::Damaged&) {
        LogCurrentException(callPath);
    }
    const FolderLock lock(*BackendFolder);  // two backends with the same database mustn't repair it at once
    _store.OpenAndRepair();
    // The lookup tables repeat data of other tables, which the repair may have changed. A repaired database
    // has the `user_version` 0, so this call rebuilds them.
    RebuildOutdatedLookupTables(_store);
    return work();
}

std::string CallDispatcher::Handle(const Call& call) {
    // Handles only one call at a time, which is fast enough: each takes a fraction of a millisecond. So the
    // code in rules/ and handlers/ needs no locks.
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    return RunWithDatabaseRepair(call.Path, [&] { return HandleWhileLocked(call); });
}

std::string CallDispatcher::HandleWhileLocked(const Call& call) {
    if (call.Path == Calls::Identity::SignIn.Path) return HandleSignIn(call);
    if (const auto* handler = MatchHandler::Find(call.Path)) return HandleMatchCall(call, *handler);
    return HandlePlayerCall(call);
}

std::string CallDispatcher::HandleSignIn(const Call& call) {
    identity::SignInRequest request;
    request.ParseFromString(call.Request);
    const bool isRemote = _acceptsRemoteClients && call.Address != LoopbackAddress;
    return _signIns.SignIn(request, call.Address, isRemote).SerializeAsString();
}

static void RequireServerPass(const CallDispatcher::Call& call) {
    if (!GameServers::OfBackend->IsValidPass(call.Pass) || call.Token.size() < MinSecretLength)
        throw Refusal(
            grpc::StatusCode::UNAUTHENTICATED, "the game server's pass is wrong, or its key is too short");
}

// Registers a game server that runs on another machine and waits for a match. The request has the server's
// address, or only its port, ":41234". A port is combined with the IP address of the server's connection.
static void RegisterWaitingServer(const CallDispatcher::Call& call) {
    RequireServerPass(call);
    GameServers& servers = *GameServers::OfBackend;
    const auto reportedAddress = Parsed<Orchestrator::StandbyRequest>(call.Request).serverid();
    const bool isOnlyPort = reportedAddress.starts_with(':');
    const std::string host = call.Address.starts_with("127.") ? servers.Host() : call.Address;
    servers.StandBy(call.Token, isOnlyPort ? host + reportedAddress : reportedAddress);
}

// Returns whether the call comes from a game server that runs on another machine and waits for a match.
bool CallDispatcher::IsFromWaitingServer(const Call& call) {
    return call.Path == Calls::Orchestrator::Standby.Path && !call.Pass.empty() &&
           !HasAssignedMatch(_store, call.Token);
}

std::string CallDispatcher::HandleMatchCall(const Call& call, const MatchHandler::Function& handler) {
    if (IsFromWaitingServer(call)) {
        RegisterWaitingServer(call);
        return {};  // the empty response means that there is no match for the server yet
    }
    Database::Transaction transaction(_store);
    MatchContext context = ContextOf(FindMatch(_store, call.Token));
    const std::string response = handler(context, call.Request);
    transaction.Commit();
    return response;
}

std::string CallDispatcher::HandlePlayerCall(const Call& call) {
    const std::string playerId = _signIns.OwnerOf(call.Token);
    Database::Transaction transaction(_store);
    // A repeated call gets the stored response, so that nothing is paid or granted twice.
    const std::string callId = Format("{0} {1}", call.Path, call.Id);
    if (const auto stored =
            _store.Run("SELECT text FROM answer WHERE owner = ? AND call = ?", playerId, callId))
        return stored.Text(0);

    const int64_t changesBefore = _store.Changes();
    std::string response;
    const auto handle = [&](Account& account) {
        const CallHandler::Function& handler = *CallHandler::Find(call.Path);
        response = handler(account, call.Request);
    };
    WithAccount({.PlayerId = playerId, .Address = call.Address, .Device = call.Device}, handle);
    const bool hasChangedData = _store.Changes() != changesBefore;
    if (hasChangedData && !call.Id.empty()) StoreResponse(response, playerId, callId, Now());
    transaction.Commit();
    return response;
}

CallDispatcher::Caller CallDispatcher::OpenStream(const Call& call) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    return RunWithDatabaseRepair(call.Path, [&] { return OpenStreamWhileLocked(call); });
}

CallDispatcher::Caller CallDispatcher::OpenStreamWhileLocked(const Call& call) {
    const bool isFromGameServer = MatchHandler::Find(call.Path);
    if (isFromGameServer) {
        const std::string& serverKey = call.Token;
        // A game server with a match is recognised by its key. Others need the pass for game servers.
        if (!HasAssignedMatch(_store, serverKey)) RequireServerPass(call);
        // This stream isn't added to OpenStreams, which has only the streams of players.
        return {.Path = call.Path, .ServerKey = serverKey};
    }
    const Caller caller{.Path = call.Path,
        .PlayerId = _signIns.OwnerOf(call.Token),
        .StreamId = NewSecret(),
        .Address = call.Address,
        .Device = call.Device};
    OpenStreams::OfBackend->Open(caller.StreamId, caller.Path, caller.PlayerId, caller.Device);
    return caller;
}

void CallDispatcher::HandleStream(const Caller& caller, const std::function<void(Account&)>& work) {
    const auto handle = [&] {
        Database::Transaction transaction(_store);
        WithAccount(caller, work);
        transaction.Commit();
    };
    RunWithDatabaseRepair(caller.Path, handle);
}

void CallDispatcher::CloseStream(const Caller& caller) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    OpenStreams::OfBackend->Close(caller.StreamId);
    const StreamHandler::Callbacks* handler = StreamHandler::Find(caller.Path);
    if (handler && handler->Close) HandleStream(caller, handler->Close);
}

std::vector<std::string> CallDispatcher::HandleMessage(const Caller& caller, const std::string& message) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    if (const MatchHandler::Function* handler = MatchHandler::Find(caller.Path)) {
        // The caller is a game server. It has no account, so HandleStream can't be used.
        const std::string& serverKey = caller.ServerKey;
        RunWithDatabaseRepair(caller.Path, [&] { HandleServerMessage(serverKey, message, *handler); });
        return {};  // game servers get no responses to single messages
    }
    std::vector<std::string> responses;
    const auto receive = [&](Account& account) {
        responses = StreamHandler::Find(caller.Path)->Receive(account, message);
    };
    HandleStream(caller, receive);
    return responses;
}

void CallDispatcher::HandleServerMessage(
    const std::string& serverKey, const std::string& message, const MatchHandler::Function& handler) {
    Database::Transaction transaction(_store);
    // A game server without a match only reports that it is ready for one, which needs no handling.
    if (!HasAssignedMatch(_store, serverKey)) return;
    MatchContext context = ContextOf(FindMatch(_store, serverKey));
    handler(context, message);  // its response isn't sent
    transaction.Commit();
}

std::vector<std::string> CallDispatcher::PollStream(const Caller& caller, bool& endsStream) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    const StreamHandler::Callbacks& handler = *StreamHandler::Find(caller.Path);
    std::vector<std::string> messages = OpenStreams::OfBackend->PopMessages(caller.StreamId);
    if (!handler.Poll) return messages;  // saves most streams the transaction of HandleStream
    std::vector<std::string> responses;
    const auto poll = [&](Account& account) { responses = handler.Poll(account, endsStream); };
    HandleStream(caller, poll);
    std::ranges::move(responses, std::back_inserter(messages));
    return messages;
}

SupplyConsts CallDispatcher::Rules() {
    const GameInstance::Scope scope(_game);
    return *DataManager::SupplyConsts;
}

void CallDispatcher::ConfigureGameServers(GameServers::Settings settings) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    _acceptsRemoteClients = !settings.OpenAt.empty();
    _signIns.BackendNames = {"", settings.BackendAddress};
    if (!settings.BackendCertificate.empty())
        _signIns.BackendNames.push_back(FingerprintOf(ReadFile(settings.BackendCertificate)));
    GameServers::OfBackend->Configure(std::move(settings));
}

std::vector<int> CallDispatcher::ExpectedPorts() {
    const std::lock_guard lock(_guard);
    return PortsOfRunningMatches(_store, Now());
}

MatchContext CallDispatcher::ContextOf(int64_t matchNumber) {
    const auto withAccount = [this](const std::string& uid, const std::function<void(Account&)>& work) {
        const std::string device = uid.substr(uid.find(':') + 1);
        WithAccount({.PlayerId = OwnerOf(uid), .Device = device}, [&work](Account& account) {
            account.IsClientTrusted = true;  // the results come from a game server
            work(account);
        });
    };
    return {.Number = matchNumber, .Now = Now(), .Store = _store, .WithAccount = withAccount};
}

static std::string LoadStoredState(Database& store, const std::string& playerId) {
    const auto row = store.Run("SELECT state FROM account WHERE id = ?", playerId);
    if (!row) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this account has been deleted");
    return row.Text(0);
}

// Calls `work` with the caller's account, and saves the account if it has changed.
void CallDispatcher::WithAccount(const Caller& caller, const std::function<void(Account&)>& work) {
    std::string storedState = LoadStoredState(_store, caller.PlayerId);
    Commons::UserState state;
    if (!state.ParseFromString(storedState))
        throw Database::Damaged(Format("can't parse the account {0}", caller.PlayerId));
    Account account{.State = state,
        .Now = Now(),
        .Store = _store,
        .IsClientTrusted = !_acceptsRemoteClients,
        .StreamId = caller.StreamId,
        .Address = caller.Address,
        .Device = caller.Device};
    ApplyTimePassed(state, account.Now);
    ApplyChangesByOthers(account);
    // The player's active device is the one whose call has changed the account last. So the changes above are
    // saved first, and `hasChanged` covers only those by `work`. With a single device, that isn't necessary.
    if (IsOnOtherDevices(account)) SavePlayerIfChanged(_store, state, storedState);
    work(account);
    const bool hasChanged = SavePlayerIfChanged(_store, state, storedState);
    if (hasChanged) SetActiveDevice(account);
}

void CallDispatcher::StoreResponse(
    std::string_view response, std::string_view playerId, std::string_view callId, Moment now) {
    // After this time, clients no longer repeat a call: they detect a lost connection within 30 seconds, and
    // try 3 times.
    constexpr std::chrono::seconds maxAge{120};
    // Responses with a date in the future were stored before the system clock was set back.
    _store.Run("DELETE FROM answer WHERE date < ? OR date > ?", now - maxAge, now + maxAge);
    _store.Run("INSERT INTO answer VALUES (?, ?, ?, ?)", playerId, callId, now, Blob{response});
    // A client could fill the disk with stored responses, so their number is limited for each player. Clients
    // need only a few of them, because they have only a few calls in progress at the same time.
    constexpr int maxResponses = 50;
    _store.Run(R"(DELETE FROM answer WHERE owner = ?1 AND rowid <=
                  (SELECT rowid FROM answer WHERE owner = ?1 ORDER BY rowid DESC LIMIT 1 OFFSET ?2))",
        playerId, maxResponses);
}

}  // namespace Orvanta::Backend
