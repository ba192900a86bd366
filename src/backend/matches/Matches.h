#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "definition/orchestrator.pb.h"
#include "store/Account.h"

// The races with others that this backend has arranged: who may take part in which, and on which server.

namespace Orvanta::Backend {

// Starts a server for it. `orders` says what is played and who comes; the rest is filled in.
void BeginMatch(Account& account, orchestrator::StandbyResponse orders);

struct ArrangedMatch {
    int64_t Number = 0;
    orchestrator::DedicatedServerLifecycle Lifecycle{};
    orchestrator::StandbyResponse Orders;
    Moment Begun;

    bool IsElsewhere() const { return !Orders.hostid().empty(); }  // its server is on another machine
};
// The one that was asked for on this line.
std::optional<ArrangedMatch> FindMatchOf(const Account& account);

// The one to which the host of a party has led it; none before the host has found one.
std::optional<ArrangedMatch> FindMatchOfParty(const Account& account);
void LeadParty(const Account& account);  // to the one that the host has just asked for
void ForgetMatchOf(const std::string& party);

// By a server that this backend starts. Whatever the one elsewhere says later, it is heard no more.
void ReassignToLocalServer(const Account& account, const ArrangedMatch& match);

// Where the player raced the last time; empty if that was long ago.
std::string LastMapOf(const Account& account);

// By the key that its server shows. Refuses who has none.
int64_t FindMatch(Database& store, std::string_view key);
bool HasAssignedMatch(Database& store, std::string_view key);

// Whose account it is. In matches a player's id names the device too: "kim:a1b2".
inline std::string OwnerOf(const std::string& uid) {
    return uid.substr(0, uid.find(':'));
}

// At which servers still look for a backend.
std::vector<int> PortsOfMatches(Database& store, Moment now);

// How the match's server sees a player: what they bring is the account's word, not their own.
commons::PlayerEntry EntryOf(Account& account, const commons::MatchParticipant& player);

}  // namespace Orvanta::Backend
