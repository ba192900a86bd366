#pragma once

#include <map>

#include "data/progression/GamePlayData.h"
#include "foundations/Singleton.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Records what the players do in a match, for their missions. Works only on the authority.
class GamePlayDataManager final : public Singleton<GamePlayDataManager> {
public:
    // Starts a measurement. `startValue` is the current value of what is measured. If the measurement is
    // already running, it starts again.
    void Recording(PlayerRef player, MissionType mission, MissionMeasureType measure, int startValue);
    // Ends a measurement and returns by how much the value has grown. Empty if nothing was ever measured for
    // this player and mission.
    std::optional<int> StopRecording(
        PlayerRef player, MissionType mission, MissionMeasureType measure, int value);

    void UpdateGamePlayData(PlayerRef player, MissionType mission, MissionRecord record);  // adds the record
    const GamePlayData* Get(PlayerRef player) const;  // null if nothing was recorded for the player
    void Reset();                                     // logs all records and removes them

private:
    void Log() const;

    std::map<PlayerRef, GamePlayData> _gamePlayDataPerPlayer;
    std::map<std::pair<PlayerRef, MissionType>, std::map<MissionMeasureType, int>> _startValues;
};

}  // namespace Orvanta
