/*
 * Keeps two tables: the start values of running measurements, and the finished records of each
 * player. Recording and StopRecording only compute a difference; the caller must pass it to
 * UpdateGamePlayData to have it recorded. On a peer that isn't the server, these calls change
 * nothing, so Get finds no records there. Reset empties both tables.
 */
#include "match/records/GamePlayDataManager.h"

#include "foundations/DebugPrint.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

static bool IsAuthority() {
    const NetworkRunner* runner = NetworkRunner::Current();
    return runner && runner->IsServer();
}

void GamePlayDataManager::Recording(
    PlayerRef player, MissionType mission, MissionMeasureType measure, int startValue) {
    if (IsAuthority()) _startValues[{player, mission}][measure] = startValue;
}

std::optional<int> GamePlayDataManager::StopRecording(
    PlayerRef player, MissionType mission, MissionMeasureType measure, int value) {
    const auto measurements = _startValues.find({player, mission});
    if (!IsAuthority() || measurements == _startValues.end()) return {};
    // Removes the start value, so a second stop gives 0: started at 40 and stopped at 100, the
    // first stop returns 60. The emptied inner map stays, which is how 0 differs from an empty
    // result.
    const auto startValue = measurements->second.extract(measure);
    return startValue ? value - startValue.mapped() : 0;
}

void GamePlayDataManager::UpdateGamePlayData(PlayerRef player, MissionType mission, MissionRecord record) {
    if (IsAuthority()) _gamePlayDataPerPlayer[player][mission].push_back(std::move(record));
}

const GamePlayData* GamePlayDataManager::Get(PlayerRef player) const {
    const auto found = _gamePlayDataPerPlayer.find(player);
    // The pointer leads into the map itself: later records show up through it, and Reset makes it
    // invalid.
    return found == _gamePlayDataPerPlayer.end() ? nullptr : &found->second;
}

// Logs what was counted in the match, for developers who design missions.
void GamePlayDataManager::Log() const {
    const auto log = [](const char* text, const auto&... values) {
        DebugPrint::Log("GamePlayDataManager", text, values...);
    };
    for (const auto& [player, data] : _gamePlayDataPerPlayer) {
        log("GamePlayData for PlayerRef: {0}", player);
        for (const auto& [mission, records] : data) {
            log("    MissionType: {0}", mission);
            for (const MissionRecord& record : records) {
                log("        MeasureType: {0} Value: {1}", record.MeasureType, record.MeasureValue);
                for (const auto& [property, value] : record.Properties)
                    log("        --PropertyType: {0} Value: {1}", property, value);
            }
        }
    }
}

void GamePlayDataManager::Reset() {
    Log();
    _gamePlayDataPerPlayer.clear();
    _startValues.clear();
}

}  // namespace Orvanta
