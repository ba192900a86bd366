#pragma once

#include <map>

#include "data/progression/GamePlayData.h"
#include "foundations/Singleton.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// What each player did in this match, as missions count it. Only the authority keeps it.
class GamePlayDataManager final : public Singleton<GamePlayDataManager> {
public:
    // Begins to measure, anew if that was under way.
    void Recording(PlayerRef player, MissionType mission, MissionMeasureType measure, int startValue);
    // How much it has become; none if that was never measured.
    std::optional<int> StopRecording(
        PlayerRef player, MissionType mission, MissionMeasureType measure, int value);

    void UpdateGamePlayData(PlayerRef player, MissionType mission, MissionRecord record);
    const GamePlayData* Get(PlayerRef player) const;
    void Reset();

private:
    void Log() const;

    std::map<PlayerRef, GamePlayData> _gamePlayDataPerPlayer;
    std::map<std::pair<PlayerRef, MissionType>, std::map<MissionMeasureType, int>> _started;
};

}  // namespace Orvanta
