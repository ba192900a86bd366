#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/modes/MatchType.h"
#include "data/progression/MissionData.h"
#include "loop/Frame.h"
#include "match/launch/PlayMatch.h"
#include "match/records/GamePlayDataManager.h"

namespace Orvanta {
namespace {

using Runs = std::vector<GamePlayData>;  // one for each runner in each match

Runs RunsOfBots(const char* mode, int matches) {
    Runs runs;
    for (int seed = 1; seed <= matches; ++seed) {
        std::vector<std::string> options{"--mode", mode, "--seed", Format("{0}", seed), "--autoplay"};
        const auto match = PlayMatch(MatchChoice::TakeOptions(options));
        while (!match.Done()) RunFrame(1. / 60);
        for (const InactivePlayer& one : match.Result())
            if (const auto* measured = GamePlayDataManager::Instance().Get(one.PlayerRef))
                runs.push_back(*measured);
    }
    return runs;
}

// Returns whether a record of a run counts for a mission.
bool CountsFor(const MissionData& mission, const MissionRecord& record) {
    if (record.MeasureType != mission.MeasureType) return false;
    const auto property = record.Properties.find(mission.PropertyType);
    const bool isKnown = property != record.Properties.end();
    switch (mission.PropertyType) {
        case MissionPropertyType::None:
        case MissionPropertyType::MatchType:  // the backend checks the type of the match
            return true;
        case MissionPropertyType::TargetCount:
            return isKnown && property->second >= mission.PropertyValue;
        case MissionPropertyType::Rank:
            return isKnown && property->second <= mission.PropertyValue;
        case MissionPropertyType::Item:
            return isKnown;
        default:
            return isKnown && property->second == mission.PropertyValue;
    }
}

// Returns how much of what the mission measures an average runner achieves in a run.
double AverageInARun(const MissionData& mission, const Runs& runs) {
    constexpr double itemsInADeck = 6;  // all items are equally frequent
    double sum = 0;
    for (const auto& run : runs)
        if (const auto records = run.find(mission.MissionType); records != run.end())
            for (const auto& record : records->second)
                if (CountsFor(mission, record)) sum += record.MeasureValue;
    if (mission.PropertyType == MissionPropertyType::Item) sum /= itemsInADeck;
    return sum / double(runs.size());
}

// Players must be able to complete a day's missions within a day. A mission that no race measures fails, too.
TEST(Missions, TakeAnAverageRunnerAFewRuns) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const Runs matchedRuns = RunsOfBots("Main", 24), soloRuns = RunsOfBots("TimeAttack", 2);
    for (const auto& [id, mission] : DataManager::DailyMissionData) {
        const bool isForSoloRuns = mission.PropertyType == MissionPropertyType::MatchType &&
                                   mission.PropertyValue != int(MatchType::Matchmake);
        // A player who runs alone always wins, but these runs have four runners and one winner.
        const double average =
            isForSoloRuns ? 4 * AverageInARun(mission, soloRuns) : AverageInARun(mission, matchedRuns);
        EXPECT_LE(mission.MeasureValue, 8.5 * average) << id << ": " << average << " in a run";
        EXPECT_EQ(mission.MergeType, MissionMergeType::Total) << id;
    }
}

}  // namespace
}  // namespace Orvanta
