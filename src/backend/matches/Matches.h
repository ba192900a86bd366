#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "definition/orchestrator.pb.h"
#include "store/Account.h"

// Matched races: who takes part in which match, and on which game server.

namespace Orvanta::Backend {

// The players, the map and the mode of a match, and the game server that runs it. This server gets the
// assignment as the response to its call `Standby`.
using MatchAssignment = orchestrator::StandbyResponse;

// Creates a match and assigns it to a game server. `assignment` has the map, the mode and the players;
// CreateMatch sets the other fields.
void CreateMatch(Account& account, MatchAssignment assignment);

struct ArrangedMatch {
    int64_t Number = 0;
    orchestrator::DedicatedServerLifecycle Lifecycle{};
    MatchAssignment Assignment;
    Moment AssignmentTime;  // when a game server got the match

    bool IsOnOtherMachine() const { return !Assignment.hostid().empty(); }
};
// Returns the latest match that was requested on the stream `account.StreamId`.
std::optional<ArrangedMatch> FindMatchOfStream(const Account& account);

// Returns the match that the host has requested for the player's party.
std::optional<ArrangedMatch> FindPartyMatch(const Account& account);
// Called after the host of a party has requested a match. FindPartyMatch then returns this match for all
// members.
void SetPartyMatch(const Account& account);
void ClearPartyMatch(const std::string& partyId);

// Assigns the match to a new server on this machine. The previous server loses access to the match.
void ReassignToLocalServer(const Account& account, const ArrangedMatch& match);

// Returns the name of the map of the player's latest match. Empty if there was none, or if its data has been
// deleted, which happens after an hour at the earliest.
std::string LastMapOf(const Account& account);

// Returns the number of the match that is assigned to the game server with this key. Throws a Refusal if
// there is none.
int64_t FindMatch(Database& store, std::string_view key);
bool HasAssignedMatch(Database& store, std::string_view key);

// Returns the account id that is part of a participant's id: "kim" for "kim:a1b2", where "a1b2" is the
// device.
inline std::string OwnerOf(const std::string& uid) {
    return uid.substr(0, uid.find(':'));
}

// Returns the ports at which the game servers of running matches expect the backend. If a match began
// under an earlier backend process, that is the port of that process.
std::vector<int> PortsOfRunningMatches(Database& store, Moment now);

// Returns a player's data for the game server. The runners and items are those of the account's state, not
// those that the client has sent, because a client could claim to have any.
commons::PlayerEntry PlayerEntryOf(const commons::UserState& state, const commons::MatchParticipant& player);

}  // namespace Orvanta::Backend
