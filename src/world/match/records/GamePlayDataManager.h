#pragma once

#include <map>
#include <vector>

#include "data/progression/MissionData.h"
#include "foundations/Singleton.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// What each player did in this match, as missions count it. Only the authority keeps it.
class GamePlayDataManager final : public Singleton<GamePlayDataManager> {
public:
    struct MissionRecord {
        MissionMeasureType MeasureType;
        int MeasureValue;
        std::map<MissionPropertyType, int> Properties;
    };
    using GamePlayData = std::map<MissionType, std::vector<MissionRecord>>;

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
