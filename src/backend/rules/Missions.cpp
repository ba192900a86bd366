#include "rules/Missions.h"

#include <array>

#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/progression/MissionData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "rules/Payment.h"
#include "rules/SaturatingAdd.h"
#include "store/Account.h"

namespace Orvanta::Backend {

namespace {

using Missions = google::protobuf::RepeatedPtrField<commons::DailyMission>;

// Returns whether the mission's rewards include exactly this number of battle pass points.
bool GivesPassPoints(const MissionData& mission, int passPoints) {
    return std::any_of(
        mission.RewardIds.begin(), mission.RewardIds.end(), [passPoints](const std::string& id) {
            const RewardData& reward = DataManager::RewardData[id];
            return reward.Amount == passPoints &&
                   DataManager::ContentData[reward.ContentId].ContentType == ContentType::BattlePassPoint;
        });
}

commons::DailyMission NewMission(const MissionData& row, const google::protobuf::Timestamp& expiration) {
    commons::DailyMission mission;
    mission.set_taskid(row.TaskId);
    *mission.mutable_expiration() = expiration;
    mission.set_type(commons::Mission::Type(row.MissionType));
    mission.mutable_record()->set_mergetype(commons::Mission::Merge::Type(row.MergeType));
    mission.mutable_record()->set_measuretype(commons::Mission::Measure::Type(row.MeasureType));
    mission.set_rerollcostgold(DataManager::GameConfig->DailyMissionChangeCost);
    return mission;
}

constexpr size_t missionsPerList = 5;

// One of the player's two lists of missions. The missions of both lists are in the same table, and differ in
// the number of battle pass points that they give.
struct MissionList {
    Missions* MissionsInState;
    int PointsPerMission;
};
// Returns the missions for everybody, and those of the battle pass.
std::array<MissionList, 2> MissionListsOf(commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const MissionList daily{state.mutable_dailymissions(), config.ExpectedDailyMissionRewardPoints};
    const MissionList pass{state.mutable_passmissions(), config.ExpectedPassMissionRewardPoints};
    return {daily, pass};
}

// Returns the missions that give this number of battle pass points, in the order of the table: those of the
// first day, those of the second day, and so on.
std::vector<const MissionData*> MissionsGiving(int passPoints) {
    std::vector<const MissionData*> rows;
    for (const auto& [id, row] : DataManager::DailyMissionData)
        if (GivesPassPoints(row, passPoints)) rows.push_back(&row);
    return rows;
}

// Returns the missions of a day that each give this number of battle pass points. Days are counted from 0,
// the first day on which the player played.
Missions MissionsOfDay(int day, int passPoints, const google::protobuf::Timestamp& expiration) {
    const std::vector<const MissionData*> rows = MissionsGiving(passPoints);
    const size_t firstOfDay = size_t(day) * missionsPerList;
    Missions missions;
    for (size_t i = 0; i < std::min(missionsPerList, rows.size()); ++i)
        *missions.Add() = NewMission(*rows[(firstOfDay + i) % rows.size()], expiration);
    return missions;
}

// Returns a mission that can replace one of the list. Prefers a type of mission that the list doesn't have
// yet. Returns null if the table has no other missions. `replacementsToday` is how many missions the player
// has replaced today.
const MissionData* FindReplacement(const MissionList& list, int day, int replacementsToday = 0) {
    const Missions& missions = *list.MissionsInState;
    const std::vector<const MissionData*> rows = MissionsGiving(list.PointsPerMission);
    // The player gets all missions in turn, five each day, and then starts over. The best replacements are
    // half a round away from today's missions: the player neither had them recently nor gets them soon.
    const size_t firstOfDay = size_t(day) * missionsPerList;
    const size_t farthestFromToday = firstOfDay + rows.size() / 2;
    // After each replacement, the search begins one mission later. So replaced missions rarely come back on
    // the same day.
    const size_t firstCandidate = farthestFromToday + size_t(replacementsToday);
    const auto isInList = [&missions](const MissionData& row) {
        return std::ranges::count(missions, row.TaskId, &commons::DailyMission::taskid) > 0;
    };
    const auto isTypeInList = [&missions](const MissionData& row) {
        const auto type = commons::Mission::Type(row.MissionType);
        return std::ranges::count(missions, type, &commons::DailyMission::type) > 0;
    };
    const MissionData* secondChoice = nullptr;  // isn't in the list, but its type is
    for (size_t i = 0; i < rows.size(); ++i) {
        const MissionData* candidate = rows[(firstCandidate + i) % rows.size()];
        if (!isTypeInList(*candidate)) return candidate;  // then the mission itself isn't in the list either
        if (!secondChoice && !isInList(*candidate)) secondChoice = candidate;
    }
    return secondChoice;
}

// Returns whether a measured value is good enough for a mission. More targets than required and a better rank
// than required count as well.
bool FulfilsProperty(MissionPropertyType property, int value, int required) {
    if (property == MissionPropertyType::TargetCount) return value >= required;
    if (property == MissionPropertyType::Rank) return value <= required;
    return value == required;
}

bool HasProperty(const commons::MissionRecord& record, MissionPropertyType property, int required) {
    const int count = std::min(record.propertykeys_size(), record.propertyvalues_size());
    for (int i = 0; i < count; ++i)
        if (int(record.propertykeys(i)) == int(property))
            return FulfilsProperty(property, record.propertyvalues(i), required);
    return false;
}

// Returns whether a record of a run counts for the mission. `recordType` says what the record is about, such
// as hits or wins. The record's measure type says whether its value is a number, time, distance or damage.
bool CountsFor(const MissionData& mission, commons::Mission::Type recordType,
    const commons::MissionRecord& record, MatchType matchType) {
    const bool hasSameType = int(mission.MissionType) == int(recordType);
    const bool hasSameMeasure = int(mission.MeasureType) == int(record.measuretype());
    if (!hasSameType || !hasSameMeasure) return false;
    const MissionPropertyType property = mission.PropertyType;
    if (property == MissionPropertyType::None) return true;
    if (property == MissionPropertyType::MatchType) {
        const auto requiredMatchType = MatchType(mission.PropertyValue);
        return matchType == requiredMatchType;
    }
    const bool isSoloRun = matchType != MatchType::Matchmake;
    if (property == MissionPropertyType::Rank && isSoloRun) return false;  // a solo runner is always first
    return HasProperty(record, property, mission.PropertyValue);
}

// Returns a mission's progress after a run in which `value` was measured.
int ProgressAfter(MissionMergeType merge, int progress, int value) {
    switch (merge) {
        case MissionMergeType::Min:
            return progress == 0 ? value : std::min(progress, value);
        case MissionMergeType::Max:
            return std::max(progress, value);
        default:
            return SaturatingAdd(progress, value);
    }
}

// Returns the records of this type from the player's lifetime statistics. Adds an empty list if there is
// none. The statistics consist of two parallel lists: `values` has the records for each type in `keys`.
auto& FindOrAddRecords(commons::GamePlayData& lifetime, commons::Mission::Type type) {
    int index = 0;
    while (index < lifetime.keys_size() && lifetime.keys(index) != type) ++index;
    if (index == lifetime.keys_size()) {
        lifetime.add_keys(type);
        lifetime.add_values();
    }
    return *lifetime.mutable_values(index)->mutable_records();
}

// Adds a record of a run to the player's lifetime statistics. If the statistics are full, only increases the
// value of an existing record.
void AddToLifetime(commons::GamePlayData& lifetime, commons::Mission::Type recordType,
    const commons::MissionRecord& record, bool isFull) {
    const auto measuresTheSame = [&record](const commons::MissionRecord& other) {
        return other.measuretype() == record.measuretype() &&
               std::ranges::equal(other.propertykeys(), record.propertykeys()) &&
               std::ranges::equal(other.propertyvalues(), record.propertyvalues());
    };
    auto& records = FindOrAddRecords(lifetime, recordType);
    const auto existing = std::find_if(records.begin(), records.end(), measuresTheSame);
    if (existing != records.end()) {
        existing->set_measurevalue(SaturatingAdd(existing->measurevalue(), record.measurevalue()));
    } else if (!isFull) {
        commons::MissionRecord& added = *records.Add();
        added = record;
        added.set_mergetype(commons::Mission::Merge::Total);  // all values here are sums
    }
}

void AddToMission(commons::DailyMission& mission, commons::Mission::Type recordType,
    const commons::MissionRecord& record, MatchType matchType) {
    const MissionData* row = DataManager::DailyMissionData.Find(mission.taskid());
    if (!row || !CountsFor(*row, recordType, record, matchType)) return;
    commons::MissionRecord& progress = *mission.mutable_record();
    progress.set_measurevalue(ProgressAfter(row->MergeType, progress.measurevalue(), record.measurevalue()));
}

// Called before a new mission replaces the one with this id. The new mission may have the same id, and must
// not get the claim state of the old one.
void ResetClaimState(commons::UserState& state, const std::string& taskId) {
    for (const std::string& id : ClaimIdsOf(state, taskId)) state.mutable_claimabletasks()->erase(id);
}

}  // namespace

// Returns the number of the player's current day. Only days on which the player plays are counted, and the
// first one is 0.
static int CurrentDayOf(const commons::UserState& state) {
    return state.welcomeattendancepoint();
}

void SetMissionsOfDay(commons::UserState& state, const google::protobuf::Timestamp& expiration) {
    const GameConfigValues& config = *DataManager::GameConfig;
    for (const std::string& taskId : DailyTaskIds(state)) ResetClaimState(state, taskId);

    const int day = CurrentDayOf(state);
    for (const MissionList& list : MissionListsOf(state))
        *list.MissionsInState = MissionsOfDay(day, list.PointsPerMission, expiration);
    *state.mutable_dailypuzzle() =
        NewMission(DataManager::DailyMissionData[config.DailyPuzzleTaskId], expiration);
    state.set_missionrerollcost(config.DailyMissionChangeCost);
    state.set_currentmissionrerollcount(0);
}

void ReplaceRemovedMissions(commons::UserState& state) {
    for (const MissionList& list : MissionListsOf(state))
        for (commons::DailyMission& mission : *list.MissionsInState) {
            const bool existsInTable = DataManager::DailyMissionData.Find(mission.taskid());
            if (existsInTable) continue;
            const MissionData* replacement = FindReplacement(list, CurrentDayOf(state));
            if (!replacement) continue;
            ResetClaimState(state, mission.taskid());
            mission = NewMission(*replacement, mission.expiration());
        }
}

void ReplaceMission(commons::UserState& state, int missionNumber) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const auto throwRefusal = [](const char* reason) {
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, reason);
    };
    const std::array lists = MissionListsOf(state);
    constexpr int listSize = int(missionsPerList);
    if (missionNumber < 1 || missionNumber > listSize * int(lists.size()))
        throwRefusal("there is no such mission");
    const int indexInAllLists = missionNumber - 1;
    const MissionList& list = lists[size_t(indexInAllLists / listSize)];
    const int index = indexInAllLists % listSize;
    if (index >= list.MissionsInState->size())
        throwRefusal("there is no such mission");  // the list isn't full
    if (state.currentmissionrerollcount() >= config.BattlePassMissionRerollLimit)
        throwRefusal("no more missions can be changed today");
    commons::DailyMission& mission = (*list.MissionsInState)[index];
    if (IsDone(mission)) throwRefusal("this mission is done");

    const MissionData* replacement =
        FindReplacement(list, CurrentDayOf(state), state.currentmissionrerollcount());
    if (!replacement) throwRefusal("there are no other missions");
    Pay(state, CurrencyType::Gold, state.missionrerollcost());
    mission = NewMission(*replacement, mission.expiration());
    state.set_currentmissionrerollcount(state.currentmissionrerollcount() + 1);
}

void CountRun(
    commons::UserState& state, const commons::GamePlayData& run, MatchType matchType, bool countsWins) {
    // In bytes. The data of real runs is far smaller, but a client can send anything.
    constexpr size_t maxRunSize = 16'000, maxLifetimeSize = 100'000;
    if (run.ByteSizeLong() > maxRunSize) return;
    const bool isLifetimeFull = state.lifetimeplaydata().ByteSizeLong() > maxLifetimeSize;
    std::vector<commons::DailyMission*> missions{state.mutable_dailypuzzle()};
    for (commons::DailyMission& mission : *state.mutable_dailymissions()) missions.push_back(&mission);
    for (commons::DailyMission& mission : *state.mutable_passmissions()) missions.push_back(&mission);

    for (int i = 0; i < std::min(run.keys_size(), run.values_size()); ++i) {
        const commons::Mission::Type recordType = run.keys(i);
        const bool isWin =
            recordType == commons::Mission::RoundWin || recordType == commons::Mission::GameWin;
        const bool isIgnoredWin = isWin && !countsWins;
        if (isIgnoredWin || !commons::Mission::Type_IsValid(recordType)) continue;
        for (const commons::MissionRecord& record : run.values(i).records()) {
            if (record.measurevalue() <= 0) continue;
            AddToLifetime(*state.mutable_lifetimeplaydata(), recordType, record, isLifetimeFull);
            for (commons::DailyMission* mission : missions)
                AddToMission(*mission, recordType, record, matchType);
        }
    }
}

int LifetimeTotal(const commons::UserState& state, MissionType type, MissionMeasureType measure) {
    const commons::GamePlayData& lifetime = state.lifetimeplaydata();
    int sum = 0;
    for (int i = 0; i < std::min(lifetime.keys_size(), lifetime.values_size()); ++i)
        if (int(lifetime.keys(i)) == int(type))
            for (const commons::MissionRecord& record : lifetime.values(i).records())
                if (int(record.measuretype()) == int(measure))
                    sum = SaturatingAdd(sum, record.measurevalue());
    return sum;
}

std::vector<std::string> DailyTaskIds(const commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    std::vector<std::string> taskIds{config.DailyMissionAllclearTaskId, config.DailyPuzzleTaskId};
    for (const Missions* missions : {&state.dailymissions(), &state.passmissions()})
        for (const commons::DailyMission& mission : *missions) taskIds.push_back(mission.taskid());
    return taskIds;
}

bool IsDone(const commons::DailyMission& mission) {
    const MissionData* row = DataManager::DailyMissionData.Find(mission.taskid());
    const int value = mission.record().measurevalue();
    if (!row || value == 0) return false;
    return row->MergeType == MissionMergeType::Min ? value <= row->MeasureValue : value >= row->MeasureValue;
}

std::vector<std::string> ClaimIdsOf(const commons::UserState& state, const std::string& taskId) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const std::pair<const Missions*, std::string> lists[] = {
        {&state.dailymissions(), config.DailyMissionTaskIdPrefix},
        {&state.passmissions(), config.PassMissionTaskIdPrefix},
    };
    // Clients may claim a mission by its own id or by the id of its position in the list. So both ids must
    // always have the same claim state.
    for (const auto& [missions, prefix] : lists)
        for (int i = 0; i < missions->size(); ++i) {
            const std::string missionId = missions->Get(i).taskid();
            const std::string positionId = Format("{0}{1}", prefix, i + 1);  // "daily_mission_2"
            if (taskId == missionId || taskId == positionId) return {missionId, positionId};
        }
    return {taskId};
}

}  // namespace Orvanta::Backend
