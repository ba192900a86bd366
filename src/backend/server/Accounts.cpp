/*
 * Handles the calls and streams of players and game servers on one database, with `_guard` held
 * while they work on it. A unary call passes through Prepare, which may wait for a key, and then
 * Handle. A stream starts with OpenStream, whose Caller is handed to HandleMessage, PollStream and
 * CloseStream. Paths with a match handler work on the match that belongs to the token, others on
 * the account of the token's owner. Accounts are loaded and saved by WithAccount, inside a
 * transaction that the calling method opens and commits.
 */
#include "server/Accounts.h"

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
#include "store/BackendFolder.h"
#include "store/OpenStreams.h"
#include "store/Secrets.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta::Backend {

Accounts::Accounts(const std::string& file, std::chrono::seconds tokenLifetime)
    : _store(file),
      _signIns(_store, _keys, tokenLifetime) {
    // The folder is what precedes the last slash: "data/game.db" gives "data". So `file` must
    // include a folder.
    const GameInstance::Scope scope(_game);
    *BackendFolder = file.substr(0, file.rfind('/'));
    DataManager::Load();
    MakeLookups(_store);
}

void Accounts::Prepare(const Call& call, const std::function<void()>& ready) {
    identity::SignInRequest request;
    if (call.Path == Calls::Identity::SignIn.Path) request.ParseFromString(call.Request);
    // For other paths the request is still empty, so this test covers them as well as sign-ins
    // without a provider.
    if (request.provider().empty()) return ready();
    PublishedKeys::Name key;
    try {
        // Held only in this block. `ready` may lead straight to Handle, which locks the same
        // non-recursive mutex, so neither `ready` nor the wait for the key may run under it.
        const std::lock_guard lock(_guard);
        const GameInstance::Scope scope(_game);
        key = SignIns::KeyFor(request);
    } catch (const Refusal&) {
        return ready();  // Handle reports the error
    }
    _keys.Await(key, call.Address, ready);
}

std::string Accounts::Handle(const Call& call) {
    // One call at a time: each takes a fraction of a millisecond, and the rules need no locks of their own.
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    try {
        // If this throws, its transaction is destroyed before the catch block runs, so none is
        // alive when the store is reopened. The retry below starts from the beginning, and a
        // second failure reaches the caller.
        return HandleLocked(call);
    } catch (const Database::Damaged&) {
        LogCurrentException(call.Path);
    }
    _store.Reopen();
    MakeLookups(_store);
    return HandleLocked(call);
}

// Requires that `_guard` is locked. The sign-in comes first because it is answered without looking
// at the token. For match calls the token leads to a match, and for the rest to a player.
std::string Accounts::HandleLocked(const Call& call) {
    if (call.Path == Calls::Identity::SignIn.Path) {
        identity::SignInRequest request;
        request.ParseFromString(call.Request);
        const bool isStranger = _isOpen && call.Address != LoopbackAddress;
        return _signIns.Answer(request, call.Address, isStranger).SerializeAsString();
    }
    if (const MatchHandler::Function* handler = MatchHandler::Find(call.Path)) {
        // Must come before FindMatch, since a waiting server has no match to be found. It gets an
        // empty response.
        if (RegisterStandby(call)) return {};
        Database::Transaction transaction(_store);
        MatchContext context = ContextOf(FindMatch(_store, call.Token));
        const std::string text = (*handler)(context, call.Request);
        transaction.Commit();
        return text;
    }
    const std::string owner = _signIns.OwnerOf(call.Token);

    Database::Transaction transaction(_store);
    // A repeated call gets the stored response, so that nothing is paid or granted twice.
    const std::string id = Format("{0} {1}", call.Path, call.Id);
    if (const auto known = _store.Run("SELECT text FROM answer WHERE owner = ? AND call = ?", owner, id))
        return known.Text(0);

    // Read before WithAccount, so that changes through passed time count as well. If the number
    // stays the same, repeating the call is harmless and no response is stored.
    const int64_t changes = _store.Changes();
    std::string text;
    WithAccount({.Owner = owner, .Address = call.Address, .Device = call.Device},
        [&](Account& account) { text = (*CallHandler::Find(call.Path))(account, call.Request); });
    // Stored before the commit, so that the changes and the response are saved together or not at
    // all. Without an id, a repeated call couldn't be recognised.
    if (!call.Id.empty() && _store.Changes() != changes) StoreResponse(text, owner, id, Now());
    transaction.Commit();
    return text;
}

// The token's length matters as well as the pass, because the token becomes the key by which the
// server is known from then on.
static void CheckPass(const Accounts::Call& call) {
    if (!GameServers::OfBackend->IsPass(call.Pass) || call.Token.size() < ShortestSecret)
        throw Refusal(
            grpc::StatusCode::UNAUTHENTICATED, "this isn't the pass of this backend's game servers");
}

// Handles the standby call of a game server on another machine that has no match yet. Returns false for all
// other calls. The server sends its port, ":41234", which is combined with the address that it connects from,
// or a full address.
bool Accounts::RegisterStandby(const Call& call) {
    // The database is asked last, only for standby calls with a pass. Once the server has a match,
    // its standby call goes to the match handler.
    if (call.Path != Calls::Orchestrator::Standby.Path || call.Pass.empty() ||
        HasAssignedMatch(_store, call.Token))
        return false;
    CheckPass(call);
    GameServers& servers = *GameServers::OfBackend;
    const auto name = Parsed<Orchestrator::StandbyRequest>(call.Request).serverid();
    const bool isOnlyPort = name.starts_with(':');
    // A loopback address is of no use to other machines, so the configured host replaces it: with
    // the host "alpha", ":41234" becomes "alpha:41234".
    const std::string machine = call.Address.starts_with("127.") ? servers.Host() : call.Address;
    servers.StandBy(call.Token, isOnlyPort ? machine + name : name);
    return true;
}

Accounts::Caller Accounts::OpenStream(const Call& first) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    if (MatchHandler::Find(first.Path)) {
        if (!HasAssignedMatch(_store, first.Token)) CheckPass(first);
        // The token takes the place of the owner, and HandleMessage finds the match by it. The
        // stream has no id and isn't added to OpenStreams.
        return {first.Path, first.Token, {}};
    }
    const Caller caller{first.Path, _signIns.OwnerOf(first.Token), NewSecret(), first.Address, first.Device};
    OpenStreams::OfBackend->Open(caller.StreamId, caller.Path, caller.Owner, caller.Device);
    return caller;
}

void Accounts::CloseStream(const Caller& caller) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    // Done first, so that the stream is removed even if its path has no Close callback.
    OpenStreams::OfBackend->Close(caller.StreamId);
    const StreamHandler::Callbacks* handler = StreamHandler::Find(caller.Path);
    if (!handler || !handler->Close) return;
    Database::Transaction transaction(_store);
    WithAccount(caller, handler->Close);
    transaction.Commit();
}

std::vector<std::string> Accounts::HandleMessage(const Caller& caller, const std::string& message) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    Database::Transaction transaction(_store);
    std::vector<std::string> responses;
    // The result of a match handler is dropped, so `responses` stays empty for game servers.
    if (const MatchHandler::Function* handler = MatchHandler::Find(caller.Path)) {
        if (!HasAssignedMatch(_store, caller.Owner)) return {};  // it reports that it is ready for a match
        MatchContext context = ContextOf(FindMatch(_store, caller.Owner));
        (*handler)(context, message);
    } else {
        const auto receive = [&](Account& account) {
            responses = StreamHandler::Find(caller.Path)->Receive(account, message);
        };
        WithAccount(caller, receive);
    }
    transaction.Commit();
    return responses;
}

std::vector<std::string> Accounts::PollStream(const Caller& caller, bool& isOver) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    const StreamHandler::Callbacks& handler = *StreamHandler::Find(caller.Path);
    // These messages precede those that Poll adds below. Without a Poll callback, `isOver` keeps
    // its value.
    std::vector<std::string> messages = OpenStreams::OfBackend->Take(caller.StreamId);
    if (!handler.Poll) return messages;  // most streams need no transaction
    Database::Transaction transaction(_store);
    const auto poll = [&](Account& account) {
        for (std::string& text : handler.Poll(account, isOver)) messages.push_back(std::move(text));
    };
    WithAccount(caller, poll);
    transaction.Commit();
    return messages;
}

SupplyConsts Accounts::Rules() {
    const GameInstance::Scope scope(_game);
    // Copied, so that the caller keeps no reference to the game's tables after the scope ends.
    return *DataManager::SupplyConsts;
}

void Accounts::Use(GameServers::Settings servers) {
    const std::lock_guard lock(_guard);
    const GameInstance::Scope scope(_game);
    _isOpen = !servers.OpenAt.empty();
    // Replaces the whole list, so that a second call leaves no names from the first.
    _signIns.Names = {"", servers.Address};
    if (!servers.Certificate.empty()) _signIns.Names.push_back(FingerprintOf(ReadFile(servers.Certificate)));
    // Must stay last: the lines above still read `servers`, which is moved from here.
    GameServers::OfBackend->Use(std::move(servers));
}

std::vector<int> Accounts::WantedPorts() {
    const std::lock_guard lock(_guard);
    return PortsOfMatches(_store, Now());
}

// The context's callback uses `this` and neither locks nor opens a transaction. So it may be used
// only while the calling method has done both.
MatchContext Accounts::ContextOf(int64_t match) {
    // Results come from a trusted game server, so the limits for untrusted clients don't apply.
    const auto withAccount = [this](const std::string& uid, const std::function<void(Account&)>& work) {
        // The device is the part after the first colon: "ab:cd" gives "cd". Without a colon, find
        // returns npos, npos + 1 is 0, and the whole uid is used.
        WithAccount(
            {.Owner = OwnerOf(uid), .Device = uid.substr(uid.find(':') + 1)}, [&work](Account& account) {
                account.IsOpenToOthers = false;
                work(account);
            });
    };
    return {match, Now(), _store, withAccount};
}

void Accounts::WithAccount(const Caller& caller, const std::function<void(Account&)>& work) {
    std::string before;
    {
        // The inner block ends this query before the store is used again.
        const auto known = _store.Run("SELECT state FROM account WHERE id = ?", caller.Owner);
        if (!known) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this account has been deleted");
        before = known.Text(0);
    }
    Commons::UserState state;
    if (!state.ParseFromString(before))
        throw Database::Damaged(Format("the account {0} can't be read", caller.Owner));
    Account account{state, Now(), _store, _isOpen, caller.StreamId, caller.Address, caller.Device};
    // Passed time and the changes by others come before `work`, which thus sees the current state.
    ApplyTimePassed(state, account.Now);
    ApplyChangesByOthers(account);
    // Saved separately, so that changes through passed time don't count as an action on this device.
    if (IsOnOtherDevices(account)) before = SavePlayer(_store, state, before);
    work(account);
    // Example with several devices: if only time has passed, `before` already has the new text,
    // the two are equal, and the active device stays. `before` must therefore be updated by the
    // first save.
    if (SavePlayer(_store, state, before) != before) SetActiveDevice(account);
}

void Accounts::StoreResponse(
    std::string_view response, std::string_view owner, std::string_view callId, Moment now) {
    constexpr int64_t longest = 120;  // seconds; clients detect a lost connection within 30 s and try 3 times
    const int64_t date = now.time_since_epoch().count();
    // At the date 1000, rows from 880 to 1120 stay. Later dates can occur when the clock is set
    // back, and would otherwise remain too long.
    _store.Run("DELETE FROM answer WHERE date < ? OR date > ?", date - longest, date + longest);
    _store.Run("INSERT INTO answer VALUES (?, ?, ?, ?)", owner, callId, date, Blob{response});
    constexpr int most = 50;  // per player, who has only a few calls in progress; more could fill the disk
    // The offset skips the 50 newest rows. With 51 rows, the subquery finds the oldest, which is
    // deleted. With 50 or fewer it yields NULL, and nothing is deleted.
    _store.Run(R"(DELETE FROM answer WHERE owner = ?1 AND rowid <=
                  (SELECT rowid FROM answer WHERE owner = ?1 ORDER BY rowid DESC LIMIT 1 OFFSET ?2))",
        owner, most);
}

}  // namespace Orvanta::Backend
