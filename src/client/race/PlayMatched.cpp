#include "race/PlayMatched.h"

#include <memory>
#include <utility>

#include "account/AuthManager.h"
#include "connection/calls/RpcError.h"
#include "events/EventBus.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "online/GroupSessionManager.h"
#include "online/Matchmaking.h"
#include "race/PlayAlone.h"
#include "race/PlayRace.h"
#include "tasks/Waits.h"

namespace Orvanta {

// If another peer hosts the player's race, leaves the race when the player signs out. The host would
// otherwise keep the player's place.
static const PermanentListener<SignOutEvent> leaveRaceOnSignOut([](const SignOutEvent&) {
    const NetworkRunner* session = NetworkRunner::Current();
    if (session && session->Mode() == SessionMode::Client)
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
});

// Returns a function that calls `action` only the first time. This is for `onMatched`, which can be called
// twice: by matchmaking when a match is found, and by EnterWhenFound when the match's room is open.
static std::function<void()> OnlyOnce(std::function<void()> action) {
    return [action = std::move(action), wasCalled = std::make_shared<bool>()] {
        if (*wasCalled) return;
        *wasCalled = true;
        if (action) action();
    };
}

static Task<> EnterWhenFound(
    Task<NetworkRoomInfo> search, std::function<void()> onMatched, bool autoplay = false) {
    const NetworkRoomInfo room = co_await search;
    onMatched();
    const Task<> race = PlayRace({.Room = room, .Join = room.RoomName, .Autoplay = autoplay});
    co_await race;
}

// Waits for the room of the party's race. Tries again if the connection breaks. If the backend has found a
// race for the party meanwhile, the next try returns its room.
static Task<NetworkRoomInfo> WaitForPartyRoom(CancelToken cancel) {
    constexpr double retryDelay = 1;  // second
    for (;;) {
        const Task<NetworkRoomInfo> room = WaitForGroupMatchmake(cancel);
        try {
            co_return co_await room;
        } catch (const RpcError& error) {
            if (error.Code != StatusCode::Unavailable) throw;
        }
        co_await UnscaledDelay(retryDelay, cancel);
    }
}

// Returns whether the party's host has stopped searching for a race. Returns false if the host is already in
// the race.
static bool HasHostStopped() {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (!party) return true;  // the player is no longer in a party
    // Right after a reconnect, the members of the party may not be known yet. The host may still be
    // searching.
    const bool isHostKnown = party->Knows(party->HostUid);
    return isHostKnown && !party->IsPlaying(party->HostUid);
}

// Waits for the room of the party's race while the host searches. Throws an RpcError if the host has stopped
// searching, the connection to the party is broken, or it takes too long.
static Task<NetworkRoomInfo> FollowHost(CancelToken cancel) {
    constexpr double timeout = 30;  // seconds
    const CancelSource lifetime;    // cancels WaitForPartyRoom when this coroutine ends
    const Task<NetworkRoomInfo> room = WaitForPartyRoom(lifetime.Token());
    const Task<> hostStopped = Until(&HasHostStopped), timeLimit = UnscaledDelay(timeout);
    enum { RoomFound, HostStopped, TimeLimit };  // in the order of FirstOf's arguments
    // Throws Cancelled if `cancel` comes first.
    const size_t first = co_await FirstOf(room, hostStopped, timeLimit, cancel);
    if (first == RoomFound) co_return co_await room;
    // Without a connection, it isn't known whether the host has really stopped or is still searching.
    if (GroupSessionManager::Instance().IsConnectionBroken())
        throw RpcError(
            StatusCode::Unavailable, "Can't join the party's race: the connection to the party is broken");
    if (first == TimeLimit)
        throw RpcError(
            StatusCode::DeadlineExceeded, "Can't join the party's race: the host hasn't found one in time");
    throw RpcError(
        StatusCode::NotFound, "Can't join the party's race: the host has stopped searching for one");
}

static std::vector<Commons::MatchParticipant> MatchParticipantsOf(const GroupSessionInfo& party) {
    std::vector<Commons::MatchParticipant> members;
    const std::string ownUserId = AuthManager::Instance().User();
    const std::string ownUid = AuthManager::Instance().Uid();  // has the form "user:device"
    for (const GroupParticipantInfo& participant : party.GetParticipants()) {
        const bool isSelf = participant.UserId == ownUserId;
        Commons::MatchParticipant& member = members.emplace_back();
        // The devices of the other members aren't known here, so their uids only contain the user. The
        // backend adds the devices.
        member.set_uid(isSelf ? ownUid : participant.UserId);
        member.set_heroid(std::to_string(participant.HeroId));
    }
    return members;
}

// Called on the host of a party. Searches for a race for all members. If the connection breaks, the backend
// may still find a race, so the host then waits for the race's room like the other members.
static Task<NetworkRoomInfo> SearchForParty(
    std::vector<Commons::MatchParticipant> members, std::function<void()> onMatched, CancelToken cancel) {
    const Task<NetworkRoomInfo> search = MatchmakeInTask(std::move(members), std::move(onMatched), cancel);
    try {
        co_return co_await search;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unavailable) throw;
    }
    const Task<NetworkRoomInfo> room = FollowHost(std::move(cancel));
    co_return co_await room;
}

// Searches for a race for the player or, if the player is the host of a party, for the whole party. Other
// members of a party wait for the race that the host finds.
static Task<NetworkRoomInfo> SearchRace(const std::function<void()>& onMatched, CancelToken cancel) {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (!party) return MatchmakeInTask({}, onMatched, std::move(cancel));
    if (!party->IsHost()) return FollowHost(std::move(cancel));
    return SearchForParty(MatchParticipantsOf(*party), onMatched, std::move(cancel));
}

Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay) {
    const auto onMatchedOnce = OnlyOnce(std::move(onMatched));
    return EnterWhenFound(SearchRace(onMatchedOnce, std::move(cancel)), onMatchedOnce, autoplay);
}

Task<> PlayMatchedTimeAttack(Commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel) {
    const auto onMatchedOnce = OnlyOnce([onMatched = std::move(onMatched), map] {
        SetMapOfLatestRun(map);
        if (onMatched) onMatched();
    });
    return EnterWhenFound(
        TimeAttackInTask(map.creatorid(), map.mapname(), onMatchedOnce, std::move(cancel)), onMatchedOnce);
}

}  // namespace Orvanta
