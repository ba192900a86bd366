#include "race/PlayMatched.h"

#include <memory>
#include <utility>

#include "account/AuthManager.h"
#include "backend/calls/RpcError.h"
#include "events/EventBus.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "online/GroupSessionManager.h"
#include "online/Matchmaking.h"
#include "race/PlayAlone.h"
#include "race/PlayRace.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Who signs out on the way into a race leaves it, so that its server needn't hold it.
static const StandingListener<SignOutNotice> leave([](const SignOutNotice&) {
    const NetworkRunner* session = NetworkRunner::Current();
    if (session && session->Mode() == SessionMode::Client)
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
});

// Some races are open at once, others are only promised at first.
static std::function<void()> Once(std::function<void()> action) {
    return [action = std::move(action), isDone = std::make_shared<bool>()] {
        if (!std::exchange(*isDone, true) && action) action();
    };
}

static Task<> EnterWhenFound(Task<NetworkRoomInfo> search, std::function<void()> onMatched, bool autoplay) {
    const NetworkRoomInfo room = co_await search;
    onMatched();
    const Task<> race = PlayRace({.Room = room, .Join = room.RoomName, .Autoplay = autoplay});
    co_await race;
}

// As long as the host looks for one.
static Task<NetworkRoomInfo> FollowHost(CancelToken cancel) {
    constexpr double patience = 30;  // seconds
    const auto hasGivenUp = [] {
        const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
        return !party || !party->IsPlaying(party->HostUid);
    };
    const CancelSource waiting;  // with this body
    const Task<NetworkRoomInfo> room = WaitForGroupMatchmake(waiting.Token());
    const Task<> end = Within(patience, Until(hasGivenUp));
    if (co_await FirstOf(room, end, cancel) == 1)
        throw RpcError(StatusCode::NotFound, "the host has given up");
    co_return co_await room;
}

static Task<NetworkRoomInfo> Search(const std::function<void()>& onMatched, CancelToken cancel) {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (party && !party->IsHost()) return FollowHost(std::move(cancel));
    std::vector<Commons::MatchParticipant> members;
    if (party)
        for (const GroupParticipantInfo& each : party->GetParticipants()) {
            const bool isSelf = each.UserId == AuthManager::Instance().User();
            members.emplace_back().set_uid(isSelf ? AuthManager::Instance().Uid() : each.UserId);
            members.back().set_heroid(std::to_string(each.HeroId));
        }
    return MatchmakeInTask(members, onMatched, std::move(cancel));
}

Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay) {
    const auto matched = Once(std::move(onMatched));
    return EnterWhenFound(Search(matched, std::move(cancel)), matched, autoplay);
}

Task<> PlayMatchedTimeAttack(Commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel) {
    const auto matched = Once([onMatched = std::move(onMatched), map] {
        KeepAsLatest(map);
        if (onMatched) onMatched();
    });
    return EnterWhenFound(
        TimeAttackInTask(map.creatorid(), map.mapname(), matched, std::move(cancel)), matched, false);
}

}  // namespace Orvanta
