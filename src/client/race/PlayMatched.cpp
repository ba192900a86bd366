#include "race/PlayMatched.h"

#include "online/Matchmaking.h"
#include "race/Races.h"

namespace Orvanta {

static Task<> EnterWhenFound(Task<NetworkRoomInfo> search, bool autoplay) {
    const NetworkRoomInfo room = co_await search;
    const Task<> race = PlayRace({.Room = room, .Join = room.RoomName, .Autoplay = autoplay});
    co_await race;
}

Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay) {
    return EnterWhenFound(MatchmakeInTask({}, std::move(onMatched), std::move(cancel)), autoplay);
}

Task<> PlayMatchedTimeAttack(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel) {
    return EnterWhenFound(TimeAttackInTask(std::move(mapCreatorId), std::move(mapName), std::move(onMatched),
                              std::move(cancel)),
        false);
}

}  // namespace Orvanta
