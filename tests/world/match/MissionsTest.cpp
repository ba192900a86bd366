#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/progression/MissionData.h"
#include "loop/Frame.h"
#include "match/MatchType.h"
#include "match/launch/PlayMatch.h"
#include "match/records/GamePlayDataManager.h"

namespace Orvanta {
namespace {

using Runs = std::vector<GamePlayDataManager::GamePlayData>;  // one for each runner in each match

Runs RunsOfBots(const char* mode, int matches) {
    Runs runs;
    for (int seed = 1; seed <= matches; ++seed) {
        std::vector<std::string> options{"--mode", mode, "--seed", Format("{0}", seed), "--autoplay"};
        const auto match = PlayMatch(MatchChoice::TakeFrom(options));
        while (!match.Done()) RunFrame(1. / 60);
        for (const InactivePlayer& one : match.Result())
            if (const auto* measured = GamePlayDataManager::Instance().Get(one.PlayerRef))
                runs.push_back(*measured);
    }
    return runs;
}

bool Counts(const MissionData& mission, const GamePlayDataManager::MissionRecord& record) {
    if (record.MeasureType != mission.MeasureType) return false;
    const auto property = record.Properties.find(mission.PropertyType);
    switch (mission.PropertyType) {
        case MissionPropertyType::None:
        case MissionPropertyType::MatchType:
            return true;
        case MissionPropertyType::TargetCount:
            return property != record.Properties.end() && property->second >= mission.PropertyValue;
        case MissionPropertyType::Rank:
            return property != record.Properties.end() && property->second <= mission.PropertyValue;
        default:
            return property != record.Properties.end() && property->second == mission.PropertyValue;
    }
}

// So much of what it asks for an average runner does in a run.
double DoneInARun(const MissionData& mission, const Runs& runs) {
    double sum = 0;
    for (const auto& run : runs) {
        const auto records = run.find(mission.MissionType);
        if (records == run.end()) continue;
        double best = 0, total = 0;
        for (const auto& record : records->second) {
            if (!Counts(mission, record)) continue;
            best = std::max(best, double(record.MeasureValue));
            total += record.MeasureValue;
        }
        sum += mission.MergeType == MissionMergeType::Max ? best : total;
    }
    return sum / double(runs.size());
}

// A day is long enough for all of its missions.
TEST(Missions, TakeAnAverageRunnerAFewRuns) {
    Peer peer;
    const Peer::Scope scope(peer);
    Time().Drive({});
    DataManager::Load();
    const Runs races = RunsOfBots("Main", 6), alone = RunsOfBots("TimeAttack", 3);
    for (const auto& [id, mission] : DataManager::DailyMissionData) {
        const bool isAlone = mission.PropertyType == MissionPropertyType::MatchType &&
                             mission.PropertyValue != int(MatchType::Matchmake);
        const double each = DoneInARun(mission, isAlone ? alone : races);
        std::cout << id << " " << each << " of " << mission.MeasureValue << "\n";
        EXPECT_LE(mission.MeasureValue, 8 * each) << id;
    }
    for (const auto& [name, runs] : {std::pair("race", &races), {"alone", &alone}}) {
        std::map<std::string, double> all;
        for (const auto& run : *runs)
            for (const auto& [type, records] : run)
                for (const auto& record : records) {
                    std::string key = Format("{0} {1}", type, record.MeasureType);
                    all[key] += record.MeasureValue;
                    for (const auto& [property, value] : record.Properties)
                        if (property == MissionPropertyType::TargetCount || property == MissionPropertyType::Rank)
                            all[Format("{0} {1} {2}", key, property, value)] += record.MeasureValue;
                }
        for (const auto& [key, value] : all)
            std::cout << name << " " << key << " " << value / double(runs->size()) << "\n";
    }
}

}  // namespace
}  // namespace Orvanta
