#include "race/PlayMatched.h"

#include <memory>
#include <utility>

#include "account/AuthManager.h"
#include "events/EventBus.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "online/Matchmaking.h"
#include "race/PlayAlone.h"
#include "race/Races.h"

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

Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay) {
    const auto matched = Once(std::move(onMatched));
    return EnterWhenFound(MatchmakeInTask({}, matched, std::move(cancel)), matched, autoplay);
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
