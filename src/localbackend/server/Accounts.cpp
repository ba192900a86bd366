/*
 * Carries calls and stream messages through the lock, a database transaction and the rules. Answer
 * chooses by path between a sign-in, a game server's call and a player's; a stream goes through
 * OpenLine, then Hear and News, then CloseLine. With reads a player's state, lets time pass, does
 * the work and saves the state. What throws before Commit is rolled back as the Transaction goes.
 * The mutex can't be taken twice by one thread, so the private methods count on it being held and
 * mustn't call the public ones that take it.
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
#include "server/Answer.h"
#include "server/MatchAnswer.h"
#include "server/StreamAnswer.h"
#include "store/Folder.h"
#include "store/OpenLines.h"
#include "store/Secrets.h"
#include "web/CertificateMark.h"

namespace Orvanta::Backend {

Accounts::Accounts(const std::string& file, std::chrono::seconds tokenLifetime)
    : _store(file),
      _signIns(_store, _keys, tokenLifetime) {
    // The store is already open here. The file needs a slash in its path: "data/accounts" gives
    // the folder "data", but without a slash the whole name would be taken for the folder.
    const Peer::Scope scope(_tables);
    *Folder = file.substr(0, file.rfind('/'));
    DataManager::Load();
    MakeLookups(_store);
}

void Accounts::Prepare(const Call& call, const std::function<void()>& goOn) {
    identity::SignInRequest request;
    if (call.Path == Calls::Identity::SignIn.Path) request.ParseFromString(call.Request);
    if (request.provider().empty()) return goOn();
    PublishedKeys::Name key;
    // Lock and scope end with this block, also when KeyFor throws. So nobody else waits while the
    // key is fetched, and goOn may call Answer, which takes the lock itself.
    try {
        const std::lock_guard lock(_guard);
        const Peer::Scope scope(_tables);
        key = SignIns::KeyFor(request);
    } catch (const Refusal&) {
        return goOn();  // the answer says it
    }
    _keys.Await(key, call.Machine, goOn);
}

std::string Accounts::Answer(const Call& call) {
    // One at a time: each takes a fraction of a millisecond, and no rule has to think of two at once.
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    try {
        return AnswerNow(call);
    } catch (const Database::Damaged&) {
        LogCurrentException(call.Path);
    }
    // The transaction of the failed try is already gone by now. The call is tried once more on the
    // reopened store, and what that throws goes to the caller.
    _store.Reopen();
    MakeLookups(_store);
    return AnswerNow(call);
}

std::string Accounts::AnswerNow(const Call& call) {
    if (call.Path == Calls::Identity::SignIn.Path) {
        identity::SignInRequest request;
        request.ParseFromString(call.Request);
        const bool isStranger = _isOpen && call.Machine != ThisMachine;
        return _signIns.Answer(request, call.Machine, isStranger).SerializeAsString();
    }
    if (const MatchAnswer::Handler* answer = MatchAnswer::To(call.Path)) {
        // A server that waits for a match gets an empty answer, and no transaction is begun for
        // it.
        if (StandsBy(call)) return {};
        Database::Transaction transaction(_store);
        HeldMatch match = MatchOf(FindMatch(_store, call.Token));
        const std::string text = (*answer)(match, call.Request);
        transaction.Commit();
        return text;
    }
    const std::string owner = _signIns.OwnerOf(call.Token);

    // Lookup, work and kept answer share one transaction, so a change never stays without the
    // answer that keeps it from being done again.
    Database::Transaction transaction(_store);
    // What has been paid or granted isn't once more because the client didn't hear of it.
    const std::string id = Format("{0} {1}", call.Path, call.Id);
    // The path is part of the key, so equal ids on different paths don't meet. A call without an
    // id finds nothing here, as none of those is kept below.
    if (const auto known = _store.Run("SELECT text FROM answer WHERE owner = ? AND call = ?", owner, id))
        return known.Text(0);

    // A call that has changed no row isn't kept: asked again, it can simply be worked out again.
    const int64_t changes = _store.Changes();
    std::string text;
    With({.Owner = owner, .Machine = call.Machine, .Device = call.Device},
        [&](Account& account) { text = (*Answer::To(call.Path))(account, call.Request); });
    if (!call.Id.empty() && _store.Changes() != changes) Keep(text, owner, id, Now());
    transaction.Commit();
    return text;
}

// The token has to be long enough too, because it becomes the key by which the server and its
// match are found.
static void CheckPass(const Accounts::Call& call) {
    if (!GameServers::OfBackend->IsPass(call.Pass) || call.Token.size() < ShortestSecret)
        throw Refusal(
            grpc::StatusCode::UNAUTHENTICATED, "this isn't the pass of this backend's game servers");
}

// A game server on another machine, until there is a match for it. It says at which port it is, ":41234", and whoever reaches this
// backend finds it where it comes from; unless it names an address itself.
bool Accounts::StandsBy(const Call& call) {
    // Once there is a match for this token, the same call goes on to its MatchAnswer instead.
    if (call.Path != Calls::Orchestrator::Standby.Path || call.Pass.empty() || HoldsMatch(_store, call.Token))
        return false;
    CheckPass(call);
    GameServers& servers = *GameServers::OfBackend;
    const auto name = Parsed<Orchestrator::StandbyRequest>(call.Request).serverid();
    const bool isOnlyPort = name.starts_with(':');
    const std::string machine = call.Machine.starts_with("127.") ? servers.Host() : call.Machine;
    servers.StandBy(call.Token, isOnlyPort ? machine + name : name);
    return true;
}

// The line of a game server keeps its token as owner and has no id; it isn't entered in OpenLines.
// It needs the pass only as long as it holds no match. A player's line gets a new secret as its
// id, by which its news are found.
Accounts::Line Accounts::OpenLine(const Call& first) {
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    if (MatchAnswer::To(first.Path)) {
        if (!HoldsMatch(_store, first.Token)) CheckPass(first);
        return {first.Path, first.Token, {}};
    }
    const Line line{first.Path, _signIns.OwnerOf(first.Token), NewSecret(), first.Machine, first.Device};
    OpenLines::OfBackend->Open(line.Id, line.Path, line.Owner, line.Device);
    return line;
}

void Accounts::CloseLine(const Line& line) {
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    // Closed before End runs, so that the rules there no longer count this line among the open
    // ones.
    OpenLines::OfBackend->Close(line.Id);
    const StreamAnswer::Handler* answer = StreamAnswer::To(line.Path);
    if (!answer || !answer->End) return;
    Database::Transaction transaction(_store);
    With(line, answer->End);
    transaction.Commit();
}

// Nothing is committed if the handler throws, so a message counts as a whole or not at all. A game
// server's message changes its match but brings back no answers.
std::vector<std::string> Accounts::Hear(const Line& line, const std::string& message) {
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    Database::Transaction transaction(_store);
    std::vector<std::string> answers;
    if (const MatchAnswer::Handler* answer = MatchAnswer::To(line.Path)) {
        if (!HoldsMatch(_store, line.Owner)) return {};  // it may already say that it is ready for one
        HeldMatch match = MatchOf(FindMatch(_store, line.Owner));
        (*answer)(match, message);
    } else {
        const auto hear = [&](Account& account) {
            answers = StreamAnswer::To(line.Path)->Hear(account, message);
        };
        With(line, hear);
    }
    transaction.Commit();
    return answers;
}

// The path must be one that StreamAnswer knows. Only Tell can set isOver; without it the caller's
// value stays as it was.
std::vector<std::string> Accounts::News(const Line& line, bool& isOver) {
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    const StreamAnswer::Handler& answer = *StreamAnswer::To(line.Path);
    std::vector<std::string> news = OpenLines::OfBackend->Take(line.Id);
    if (!answer.Tell) return news;  // most have only what others say, and there are many of them
    Database::Transaction transaction(_store);
    const auto tell = [&](Account& account) {
        for (std::string& text : answer.Tell(account, isOver)) news.push_back(std::move(text));
    };
    With(line, tell);
    transaction.Commit();
    return news;
}

SupplyConsts Accounts::Rules() {
    const Peer::Scope scope(_tables);
    return *DataManager::SupplyConsts;
}

// The settings are moved away in the last step, so whatever is read from them has to come before
// it.
void Accounts::Use(GameServers::Settings servers) {
    const std::lock_guard lock(_guard);
    const Peer::Scope scope(_tables);
    _isOpen = !servers.OpenAt.empty();
    _signIns.Names = {"", servers.Address};
    if (!servers.Certificate.empty()) _signIns.Names.push_back(MarkOf(ReadFile(servers.Certificate)));
    GameServers::OfBackend->Use(std::move(servers));
}

std::vector<int> Accounts::WantedPorts() {
    const std::lock_guard lock(_guard);
    return PortsOfMatches(_store, Now());
}

// Each player of the match is loaded and saved by a With of their own, inside the transaction that
// the caller holds open. The device is what follows the first colon of the uid: "abc:phone" gives
// "phone". Without a colon, find gives npos, one more is 0, and the whole uid is the device.
HeldMatch Accounts::MatchOf(int64_t number) {
    // The players are strangers; their server isn't.
    const auto with = [this](const std::string& uid, const std::function<void(Account&)>& work) {
        With({.Owner = OwnerOf(uid), .Device = uid.substr(uid.find(':') + 1)}, [&work](Account& account) {
            account.IsAmongStrangers = false;
            work(account);
        });
    };
    return {number, Now(), _store, with};
}

void Accounts::With(const Line& from, const std::function<void(Account&)>& work) {
    // The block ends the rows, and with them the SELECT, before the rules run and the state is
    // written.
    std::string before;
    {
        const auto known = _store.Run("SELECT state FROM account WHERE id = ?", from.Owner);
        if (!known) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this account has been deleted");
        before = known.Text(0);
    }
    Commons::UserState state;
    // Answer catches this, reopens the store and tries again; for a stream it goes on to the
    // caller.
    if (!state.ParseFromString(before))
        throw Database::Damaged(Format("the account {0} can't be read", from.Owner));
    Account account{state, Now(), _store, _isOpen, from.Id, from.Machine, from.Device};
    ApplyTimePassed(state, account.Now);
    ApplyOthers(account);
    // What time has brought isn't the doing of this device.
    if (IsElsewhereToo(account)) before = SavePlayer(_store, state, before);
    work(account);
    if (SavePlayer(_store, state, before) != before) UseDevice(account);
}

// Both ends are limited, so that answers dated ahead go too if the clock has been set back. At
// 1000, those before 880 and after 1120 are deleted.
void Accounts::Keep(std::string_view answer, std::string_view owner, std::string_view callId, Moment now) {
    constexpr int64_t longest = 120;  // a client notices a dead line within 30 s, and tries three times
    const int64_t date = now.time_since_epoch().count();
    _store.Run("DELETE FROM answer WHERE date < ? OR date > ?", date - longest, date + longest);
    // There can't be a row with this key yet: AnswerNow has looked for it in the same transaction
    // and would have returned it.
    _store.Run("INSERT INTO answer VALUES (?, ?, ?, ?)", owner, callId, date, Blob{answer});
    constexpr int most = 50;  // of a player, who has only a few calls under way; more could fill the disk
    // Counted from the newest, OFFSET 50 finds the 51st row, and it goes with all older ones. Of
    // rows 1 to 51, row 1 goes. With 50 or fewer the inner SELECT gives NULL, and nothing is
    // deleted.
    _store.Run(R"(DELETE FROM answer WHERE owner = ?1 AND rowid <=
                  (SELECT rowid FROM answer WHERE owner = ?1 ORDER BY rowid DESC LIMIT 1 OFFSET ?2))",
        owner, most);
}

}  // namespace Orvanta::Backend
