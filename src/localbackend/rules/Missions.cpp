/*
 * Draws the missions of a player, counts runs towards them and exchanges single ones. DrawMissions
 * fills the daily list, the pass list and the puzzle; CountRun then merges the records of each run
 * into their progress, and IsDone compares that progress with the table. The table row, found by
 * task id, holds the rules, while the player's state holds the progress. IdsOfTask ties a mission
 * to its place in the list, which matters for claims, as both names stand for the same reward.
 */
#include "rules/Missions.h"

#include "core/Random.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/progression/MissionData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "rules/Payment.h"
#include "rules/Sum.h"
#include "server/Account.h"

namespace Orvanta::Backend {

namespace {

using Missions = google::protobuf::RepeatedPtrField<commons::DailyMission>;

// The screens promise so many points for each kind of mission.
bool Brings(const MissionData& mission, int passPoints) {
    // A single reward must have exactly this amount; several are not added up. For 100 points, a
    // mission with two rewards of 50 doesn't fit.
    return std::any_of(
        mission.RewardIds.begin(), mission.RewardIds.end(), [passPoints](const std::string& id) {
            const RewardData& reward = DataManager::RewardData[id];
            return reward.Amount == passPoints &&
                   DataManager::ContentData[reward.ContentId].ContentType == ContentType::BattlePassPoint;
        });
}

// The measured value is left unset and reads as 0, which Merged and IsDone take as nothing done
// yet.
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

// The length of each list. It also splits the numbers that ChangeMission gets: 1 to 5 are daily
// missions, 6 to 10 those of the pass.
constexpr size_t places = 5;

std::vector<const MissionData*> Shuffled(int passPoints) {
    std::vector<const MissionData*> rows;
    for (const auto& [id, row] : DataManager::DailyMissionData)
        if (Brings(row, passPoints)) rows.push_back(&row);
    Random().Shuffle(rows);
    return rows;
}

// If fewer rows fit than there are places, the list is just shorter, so its size has to be checked
// before a place is used.
void Draw(Missions& missions, int passPoints, const google::protobuf::Timestamp& expiration) {
    std::vector<const MissionData*> rows = Shuffled(passPoints);
    if (rows.size() > places) rows.resize(places);
    missions.Clear();
    for (const MissionData* row : rows) *missions.Add() = NewMission(*row, expiration);
}

bool HasProperty(const commons::MissionRecord& record, MissionPropertyType property, int value) {
    // Keys and values are two lists that belong together by position. What one has beyond the
    // other is ignored.
    const int count = std::min(record.propertykeys_size(), record.propertyvalues_size());
    for (int i = 0; i < count; ++i)
        if (int(record.propertykeys(i)) == int(property)) return record.propertyvalues(i) == value;
    return false;
}

// The kind of mission and the measure must agree before the property is looked at. For a kind of
// match the run itself decides; other properties must be in the record, and one that is missing
// doesn't count.
bool CountsFor(const MissionData& row, int type, const commons::MissionRecord& record, MatchType match) {
    if (int(row.MissionType) != type || int(row.MeasureType) != int(record.measuretype())) return false;
    switch (row.PropertyType) {
        case MissionPropertyType::None:
            return true;
        case MissionPropertyType::MatchType:
            return row.PropertyValue == int(match);
        default:
            return HasProperty(record, row.PropertyType, row.PropertyValue);
    }
}

int Merged(MissionMergeType merge, int before, int value) {
    switch (merge) {
        case MissionMergeType::Min:
            // Here 0 means that there is no value yet. A first time of 42 is taken as it is, and a
            // later 50 leaves it at 42; a plain minimum would stay at 0 for good.
            return before == 0 ? value : std::min(before, value);
        case MissionMergeType::Max:
            return std::max(before, value);
        default:
            return Sum(before, value);
    }
}

void AddToLifetime(
    commons::GamePlayData& life, commons::Mission::Type type, const commons::MissionRecord& record) {
    int place = 0;
    while (place < life.keys_size() && life.keys(place) != type) ++place;
    // Key and value are added together, so that one position stays valid in both lists.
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
        return known->set_measurevalue(Sum(known->measurevalue(), record.measurevalue()));
    commons::MissionRecord& added = *records.Add();
    added = record;
    // The first record is a copy of the run's, but over a lifetime values are summed, whatever way
    // of merging the run named.
    added.set_mergetype(commons::Mission::Merge::Total);
}

}  // namespace

void DrawMissions(commons::UserState& state, const google::protobuf::Timestamp& expiration) {
    const GameConfigValues& config = *DataManager::GameConfig;
    auto& claims = *state.mutable_claimabletasks();
    // Must come before the new lists are drawn, because IdsOfTask finds both names of a mission in
    // the old ones. The names of the places are used again, and a leftover -1 would make the new
    // mission there look claimed.
    for (const Missions* missions : {&state.dailymissions(), &state.passmissions()})
        for (const commons::DailyMission& mission : *missions)
            for (const std::string& id : IdsOfTask(state, mission.taskid())) claims.erase(id);
    claims.erase(config.DailyPuzzleTaskId);
    claims.erase(config.DailyMissionAllclearTaskId);

    Draw(*state.mutable_dailymissions(), config.ExpectedDailyMissionRewardPoints, expiration);
    Draw(*state.mutable_passmissions(), config.ExpectedPassMissionRewardPoints, expiration);
    *state.mutable_dailypuzzle() =
        NewMission(DataManager::DailyMissionData[config.DailyPuzzleTaskId], expiration);
    state.set_missionrerollcost(config.DailyMissionChangeCost);
    state.set_currentmissionrerollcount(0);
}

void ChangeMission(commons::UserState& state, int number) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const auto refuse = [](const char* why) { throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, why); };
    const bool isOfPass = number > int(places);
    Missions& missions = isOfPass ? *state.mutable_passmissions() : *state.mutable_dailymissions();
    // Number 7 is of the pass and gives (7 - 1) % 5 = 1, the second in its list. Number 0 would
    // give -1 and number 11 would give 0, so the range of the number is checked as well as the
    // place.
    const int place = (number - 1) % int(places);
    if (number < 1 || number > 2 * int(places) || place >= missions.size())
        refuse("there is no such mission");
    // One count serves both lists, and DrawMissions sets it back to 0.
    if (state.currentmissionrerollcount() >= config.BattlePassMissionRerollLimit)
        refuse("no more missions can be changed today");
    commons::DailyMission& mission = missions[place];
    if (IsDone(mission)) refuse("this mission is done");

    // The mission to be changed is still in the list, so it can't be drawn as its own replacement.
    const auto isThere = [&missions](const MissionData* row) {
        return std::ranges::count(missions, row->TaskId, &commons::DailyMission::taskid);
    };
    std::vector<const MissionData*> others =
        Shuffled(isOfPass ? config.ExpectedPassMissionRewardPoints : config.ExpectedDailyMissionRewardPoints);
    std::erase_if(others, isThere);
    if (others.empty()) refuse("there are no other missions");
    // Paid only after all the refusals above, so a refused change costs nothing, and before the
    // mission is replaced, so that a payment that throws leaves it as it was.
    Pay(state, CurrencyType::Gold, state.missionrerollcost());
    // The new mission begins without progress but ends when the old one would have.
    mission = NewMission(*others.front(), google::protobuf::Timestamp(mission.expiration()));
    state.set_currentmissionrerollcount(state.currentmissionrerollcount() + 1);
}

void CountRun(commons::UserState& state, const commons::GamePlayData& run, MatchType type, bool isFinished) {
    // Pointers into the state, so that progress is written where it is kept. They hold as long as
    // neither list is changed in this method.
    std::vector<commons::DailyMission*> missions{state.mutable_dailypuzzle()};
    for (commons::DailyMission& mission : *state.mutable_dailymissions()) missions.push_back(&mission);
    for (commons::DailyMission& mission : *state.mutable_passmissions()) missions.push_back(&mission);

    for (int i = 0; i < std::min(run.keys_size(), run.values_size()); ++i) {
        const commons::Mission::Type measured = run.keys(i);
        // Alone, the runner is also the winner of runs that led nowhere.
        const bool isWin = measured == commons::Mission::RoundWin || measured == commons::Mission::GameWin;
        // This leaves the win out of the lifetime figures too, not just out of the missions.
        if (isWin && !isFinished) continue;
        for (const commons::MissionRecord& record : run.values(i).records()) {
            // Leaving out zero and less keeps 0 free to mean that a mission hasn't begun.
            if (record.measurevalue() <= 0) continue;
            AddToLifetime(*state.mutable_lifetimeplaydata(), measured, record);
            for (commons::DailyMission* mission : missions) {
                // A mission whose row is no longer in the table is passed over, and IsDone says no
                // for it.
                const MissionData* row = DataManager::DailyMissionData.Find(mission->taskid());
                if (!row || !CountsFor(*row, measured, record, type)) continue;
                commons::MissionRecord& progress = *mission->mutable_record();
                // The way of merging comes from the table row, not from the record. A sum of 3 and
                // a run with 2 gives 5, while a maximum stays at 3.
                progress.set_measurevalue(
                    Merged(row->MergeType, progress.measurevalue(), record.measurevalue()));
            }
        }
    }
}

bool IsDone(const commons::DailyMission& mission) {
    const MissionData* row = DataManager::DailyMissionData.Find(mission.taskid());
    const int value = mission.record().measurevalue();
    // Without this, a mission that wants a low value would be done before the first run, as 0 is
    // below any positive target.
    if (!row || value == 0) return false;
    // With a target of 60, a minimum of 55 is done and 70 is not; for the other kinds it is the
    // other way round, and reaching the target exactly is enough for both.
    return row->MergeType == MissionMergeType::Min ? value <= row->MeasureValue : value >= row->MeasureValue;
}

// A mission can be named by its own id or by its place, counted from 1: with the prefix "Daily",
// the third is also "Daily3". Either name gives both, the own id first, and ClaimRewards relies on
// that order to look up the rewards. A task in neither list comes back alone, so the result is
// never empty.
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
