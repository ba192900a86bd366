#pragma once

#include <chrono>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "core/Peer.h"
#include "data/constants/SupplyConsts.h"
#include "identity/SignIns.h"
#include "matches/GameServers.h"
#include "store/Account.h"
#include "store/Database.h"

namespace Orvanta::Backend {

struct HeldMatch;

// The accounts, and what happens around each of their calls. What fails left everything as it was.
class Accounts {
public:
    Accounts(const std::string& file, std::chrono::seconds tokenLifetime);

    struct Call {
        std::string Path, Token, Request;
        std::string Id;                     // the same when the client asks again because it heard no answer
        std::string Machine = ThisMachine;  // that it comes from
        std::string Device = {};            // as the player's game names it there
        std::string Pass = {};              // of a game server that stands by
    };
    std::string Answer(const Call& call);
    // Some calls need something first that isn't here. `goOn` is called when it has come, or won't.
    void Prepare(const Call& call, const std::function<void()>& goOn);
    void StopWaiting() { _keys.End(); }

    // A stream outlives the token that opened it.
    struct Line {
        std::string Path, Owner;  // the player, or the key of a game server
        std::string Id;
        std::string Machine = ThisMachine, Device = {};
    };
    Line OpenLine(const Call& first);
    std::vector<std::string> Hear(const Line& line, const std::string& message);  // and the answers
    std::vector<std::string> News(const Line& line, bool& isOver);
    void CloseLine(const Line& line);

    SupplyConsts Rules();

    // From now on there are races with others.
    void Use(GameServers::Settings servers);
    // Ports at which game servers look for a backend that has ended.
    std::vector<int> WantedPorts();

private:
    std::string AnswerNow(const Call& call);
    bool StandsBy(const Call& call);
    HeldMatch MatchOf(int64_t number);
    void With(const Line& from, const std::function<void(Account&)>& work);
    void Keep(std::string_view answer, std::string_view owner, std::string_view callId, Moment now);

    Peer _tables;  // the game's, as this backend has read them
    std::mutex _guard;
    Database _store;
    PublishedKeys _keys;
    SignIns _signIns;
    bool _isOpen = false;  // to other machines
};

}  // namespace Orvanta::Backend
