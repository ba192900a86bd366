#include "race/PlayMatched.h"

#include <memory>
#include <utility>

#include "online/Matchmaking.h"
#include "race/Races.h"

namespace Orvanta {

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

Task<> PlayMatchedTimeAttack(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel) {
    const auto matched = Once(std::move(onMatched));
    return EnterWhenFound(
        TimeAttackInTask(std::move(mapCreatorId), std::move(mapName), matched, std::move(cancel)), matched,
        false);
}

}  // namespace Orvanta
