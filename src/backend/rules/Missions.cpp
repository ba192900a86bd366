#include "rules/Missions.h"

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

// Returns whether the mission's reward is this number of battle pass points. The screens show the same number
// for all missions of a kind.
bool Brings(const MissionData& mission, int passPoints) {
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

constexpr size_t places = 5;

// Returns the missions with this reward in the order of the table: those of the first day, those of the
// second day, and so on.
std::vector<const MissionData*> InTurn(int passPoints) {
    std::vector<const MissionData*> rows;
    for (const auto& [id, row] : DataManager::DailyMissionData)
        if (Brings(row, passPoints)) rows.push_back(&row);
    return rows;
}

void Draw(Missions& missions, int passPoints, int day, const google::protobuf::Timestamp& expiration) {
    const std::vector<const MissionData*> rows = InTurn(passPoints);
    missions.Clear();
    for (size_t i = 0; i < std::min(places, rows.size()); ++i)
        *missions.Add() = NewMission(*rows[(size_t(day) * places + i) % rows.size()], expiration);
}

// Returns a mission to replace another one. Starts in the part of the table that is farthest from today, so
// that the player neither had it recently nor gets it again soon. If possible, its type differs from those of
// all current missions.
const MissionData* OtherMission(const Missions& missions, int passPoints, int day, int changes) {
    const std::vector<const MissionData*> rows = InTurn(passPoints);
    const size_t first = size_t(day) * places + rows.size() / 2 + size_t(changes);
    const MissionData* ofKnownKind = nullptr;
    for (size_t i = 0; i < rows.size(); ++i) {
        const MissionData* row = rows[(first + i) % rows.size()];
        const auto isOfItsKind = [type = int(row->MissionType)](
                                     const auto& other) { return other.type() == type; };
        if (std::ranges::none_of(missions, isOfItsKind)) return row;
        const bool isThere = std::ranges::count(missions, row->TaskId, &commons::DailyMission::taskid) > 0;
        if (!isThere && !ofKnownKind) ofKnownKind = row;
    }
    return ofKnownKind;
}

// A hit on three targets also counts where two are wanted, and the first place where the third is.
bool IsAsGood(MissionPropertyType property, int value, int wanted) {
    if (property == MissionPropertyType::TargetCount) return value >= wanted;
    if (property == MissionPropertyType::Rank) return value <= wanted;
    return value == wanted;
}

bool HasProperty(const commons::MissionRecord& record, MissionPropertyType property, int wanted) {
    const int count = std::min(record.propertykeys_size(), record.propertyvalues_size());
    for (int i = 0; i < count; ++i)
        if (int(record.propertykeys(i)) == int(property))
            return IsAsGood(property, record.propertyvalues(i), wanted);
    return false;
}

bool CountsFor(const MissionData& row, int type, const commons::MissionRecord& record, MatchType match) {
    if (int(row.MissionType) != type || int(row.MeasureType) != int(record.measuretype())) return false;
    switch (row.PropertyType) {
        case MissionPropertyType::None:
            return true;
        case MissionPropertyType::MatchType:
            return row.PropertyValue == int(match);
        case MissionPropertyType::Rank:  // doesn't count in solo runs, where every runner is first
            if (match != MatchType::Matchmake) return false;
            [[fallthrough]];
        default:
            return HasProperty(record, row.PropertyType, row.PropertyValue);
    }
}

int Merged(MissionMergeType merge, int before, int value) {
    switch (merge) {
        case MissionMergeType::Min:
            return before == 0 ? value : std::min(before, value);
        case MissionMergeType::Max:
            return std::max(before, value);
        default:
            return SaturatingAdd(before, value);
    }
}

void AddToLifetime(commons::GamePlayData& life, commons::Mission::Type type,
    const commons::MissionRecord& record, bool isFull) {
    int place = 0;
    while (place < life.keys_size() && life.keys(place) != type) ++place;
    if (place == life.keys_size()) {
        life.add_keys(type);
        life.add_values();
    }
    const auto isSameKind = [&record](const commons::MissionRecord& other) {
        return other.measuretype() == record.measuretype() &&
               std::ranges::equal(other.propertykeys(), record.propertykeys()) &&
               std::ranges::equal(other.propertyvalues(), record.propertyvalues());
    };
    auto& records = *life.mutable_values(place)->mutable_records();
    const auto known = std::find_if(records.begin(), records.end(), isSameKind);
    if (known != records.end())
        return known->set_measurevalue(SaturatingAdd(known->measurevalue(), record.measurevalue()));
    if (isFull) return;
    commons::MissionRecord& added = *records.Add();
    added = record;
    added.set_mergetype(commons::Mission::Merge::Total);
}

}  // namespace

void DrawMissions(commons::UserState& state, const google::protobuf::Timestamp& expiration) {
    const GameConfigValues& config = *DataManager::GameConfig;
    for (const std::string& taskId : TasksOfTheDay(state))
        for (const std::string& id : IdsOfTask(state, taskId)) state.mutable_claimabletasks()->erase(id);

    const int day = state.welcomeattendancepoint();
    Draw(*state.mutable_dailymissions(), config.ExpectedDailyMissionRewardPoints, day, expiration);
    Draw(*state.mutable_passmissions(), config.ExpectedPassMissionRewardPoints, day, expiration);
    *state.mutable_dailypuzzle() =
        NewMission(DataManager::DailyMissionData[config.DailyPuzzleTaskId], expiration);
    state.set_missionrerollcost(config.DailyMissionChangeCost);
    state.set_currentmissionrerollcount(0);
}

void ReplaceGoneMissions(commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const std::pair<Missions*, int> lists[] = {
        {state.mutable_dailymissions(), config.ExpectedDailyMissionRewardPoints},
        {state.mutable_passmissions(), config.ExpectedPassMissionRewardPoints},
    };
    for (const auto& [missions, points] : lists)
        for (commons::DailyMission& mission : *missions) {
            if (DataManager::DailyMissionData.Find(mission.taskid())) continue;
            const MissionData* other = OtherMission(*missions, points, state.welcomeattendancepoint(), 0);
            if (!other) continue;
            for (const std::string& id : IdsOfTask(state, mission.taskid()))
                state.mutable_claimabletasks()->erase(id);
            mission = NewMission(*other, google::protobuf::Timestamp(mission.expiration()));
        }
}

void ChangeMission(commons::UserState& state, int number) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const auto refuse = [](const char* why) { throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, why); };
    if (number < 1 || number > 2 * int(places)) refuse("there is no such mission");
    const bool isOfPass = number > int(places);
    Missions& missions = isOfPass ? *state.mutable_passmissions() : *state.mutable_dailymissions();
    const int place = (number - 1) % int(places);
    if (place >= missions.size()) refuse("there is no such mission");
    if (state.currentmissionrerollcount() >= config.BattlePassMissionRerollLimit)
        refuse("no more missions can be changed today");
    commons::DailyMission& mission = missions[place];
    if (IsDone(mission)) refuse("this mission is done");

    const int points =
        isOfPass ? config.ExpectedPassMissionRewardPoints : config.ExpectedDailyMissionRewardPoints;
    const MissionData* other =
        OtherMission(missions, points, state.welcomeattendancepoint(), state.currentmissionrerollcount());
    if (!other) refuse("there are no other missions");
    Pay(state, CurrencyType::Gold, state.missionrerollcost());
    mission = NewMission(*other, google::protobuf::Timestamp(mission.expiration()));
    state.set_currentmissionrerollcount(state.currentmissionrerollcount() + 1);
}

void CountRun(commons::UserState& state, const commons::GamePlayData& run, MatchType type, bool isFinished) {
    constexpr size_t largestRun = 16'000,
                     largestLife = 100'000;  // bytes; real runs have far less, but a client can send anything
    if (run.ByteSizeLong() > largestRun) return;
    const bool isFull = state.lifetimeplaydata().ByteSizeLong() > largestLife;
    std::vector<commons::DailyMission*> missions{state.mutable_dailypuzzle()};
    for (commons::DailyMission& mission : *state.mutable_dailymissions()) missions.push_back(&mission);
    for (commons::DailyMission& mission : *state.mutable_passmissions()) missions.push_back(&mission);

    for (int i = 0; i < std::min(run.keys_size(), run.values_size()); ++i) {
        const commons::Mission::Type measured = run.keys(i);
        // A solo runner counts as the winner even without reaching the goal.
        const bool isWin = measured == commons::Mission::RoundWin || measured == commons::Mission::GameWin;
        if ((isWin && !isFinished) || !commons::Mission::Type_IsValid(measured)) continue;
        for (const commons::MissionRecord& record : run.values(i).records()) {
            if (record.measurevalue() <= 0) continue;
            AddToLifetime(*state.mutable_lifetimeplaydata(), measured, record, isFull);
            for (commons::DailyMission* mission : missions) {
                const MissionData* row = DataManager::DailyMissionData.Find(mission->taskid());
                if (!row || !CountsFor(*row, measured, record, type)) continue;
                commons::MissionRecord& progress = *mission->mutable_record();
                progress.set_measurevalue(
                    Merged(row->MergeType, progress.measurevalue(), record.measurevalue()));
            }
        }
    }
}

int CountedInLife(const commons::UserState& state, MissionType type, MissionMeasureType measure) {
    const commons::GamePlayData& life = state.lifetimeplaydata();
    int sum = 0;
    for (int i = 0; i < std::min(life.keys_size(), life.values_size()); ++i)
        if (int(life.keys(i)) == int(type))
            for (const commons::MissionRecord& record : life.values(i).records())
                if (int(record.measuretype()) == int(measure))
                    sum = SaturatingAdd(sum, record.measurevalue());
    return sum;
}

std::vector<std::string> TasksOfTheDay(const commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    std::vector<std::string> tasks{config.DailyMissionAllclearTaskId, config.DailyPuzzleTaskId};
    for (const Missions* missions : {&state.dailymissions(), &state.passmissions()})
        for (const commons::DailyMission& mission : *missions) tasks.push_back(mission.taskid());
    return tasks;
}

bool IsDone(const commons::DailyMission& mission) {
    const MissionData* row = DataManager::DailyMissionData.Find(mission.taskid());
    const int value = mission.record().measurevalue();
    if (!row || value == 0) return false;
    return row->MergeType == MissionMergeType::Min ? value <= row->MeasureValue : value >= row->MeasureValue;
}

std::vector<std::string> IdsOfTask(const commons::UserState& state, const std::string& taskId) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const std::pair<const Missions*, std::string> lists[] = {
        {&state.dailymissions(), config.DailyMissionTaskIdPrefix},
        {&state.passmissions(), config.PassMissionTaskIdPrefix},
    };
    for (const auto& [missions, prefix] : lists)
        for (int i = 0; i < missions->size(); ++i) {
            const std::string own = missions->Get(i).taskid(), place = Format("{0}{1}", prefix, i + 1);
            if (taskId == own || taskId == place) return {own, place};
        }
    return {taskId};
}

}  // namespace Orvanta::Backend
