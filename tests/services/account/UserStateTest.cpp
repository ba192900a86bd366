/*
 * Checks the conversions between the messages of the backend and the client's own account data:
 * ratings, play records, counters, letters and times. Most tests fill a message by hand, convert
 * it and compare single fields. Those that convert a whole UserState set up a GameInstance first.
 */
#include "account/UserState.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {
namespace {

TEST(UserState, ShowsRatingsAsTrophies) {
    const struct {
        float mmr;
        int trophies;
    } cases[] = {{0, 3000}, {100, 4400}, {-0.1f, 2998}, {10.05f, 3140}};
    // The expected values follow 3000 + 14 * mmr, rounded down: 10.05 gives 3140.7 and thus 3140,
    // and -0.1 gives 2998.6 and thus 2998.
    for (const auto& c : cases) EXPECT_EQ(UserData::MmrToTrophies(c.mmr), c.trophies) << c.mmr;
    // A gain of 0.05 is worth 0.7 trophies, which doesn't reach the next whole one: 3140 are shown
    // before and after.
    EXPECT_EQ(UserData::GetTrophiesDiff(10, 0.05f), 0);
}

TEST(UserState, CountsLifetimeRecordsByTheirProperties) {
    using enum MissionPropertyType;
    const auto race = [](int hero, int rank) {
        return MissionRecord{MissionMeasureType::Count, 1, {{Hero, hero}, {Rank, rank}}};
    };
    // Three matches, two of them with hero 3, and one of these two at rank 1. The win also has a
    // time of 60, which must not be added to the count.
    commons::GamePlayData lifetimeData = ToProto({
        {MissionType::MatchCount, {race(3, 1), race(3, 2), race(5, 1)}},
        {MissionType::GameWin, {race(3, 1), {MissionMeasureType::Time, 60, {}}}},
    });
    for (commons::MissionRecords& records : *lifetimeData.mutable_values())
        for (commons::MissionRecord& record : *records.mutable_records())
            record.set_mergetype(commons::Mission::Merge::Total);
    const auto count = [&](MissionType type, const std::map<MissionPropertyType, int>& properties) {
        // A record counts if it has the given properties, whatever its others are. No properties
        // therefore match every race, and a mission type without records gives 0.
        return GamePlayDataExtensions::GetValue(lifetimeData, type, properties);
    };
    EXPECT_EQ(count(MissionType::MatchCount, {}), 3);
    EXPECT_EQ(count(MissionType::MatchCount, {{Hero, 3}}), 2);
    EXPECT_EQ(count(MissionType::MatchCount, {{Hero, 3}, {Rank, 1}}), 1);
    EXPECT_EQ(count(MissionType::GameWin, {}), 1);
    EXPECT_EQ(count(MissionType::RoundWin, {}), 0);
}

TEST(UserState, ContainsAllCountersOfTheBackend) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    commons::UserState state;
    state.mutable_userdata()->set_userid("kim");
    state.set_selectedheroid("1");
    state.set_selectedskinid("101");
    *state.mutable_lifetimeplaydata() =
        ToProto({{MissionType::GameWin, {{MissionMeasureType::Count, 4, {{MissionPropertyType::Hero, 3}}}}}});
    state.set_challengehardattemptcount(7);
    state.set_challengehardlifeadticketcount(2);
    commons::DailyMission& mission = *state.add_dailymissions();
    // The protocol and the client have separate enums for the measure, so this checks the mapping
    // between them.
    mission.mutable_record()->set_measuretype(commons::Mission::Measure::Distance);
    const UserData account = UserStateExtensions::GetUserData(state);
    const auto& win = account.LifetimePlayData.at(MissionType::GameWin).at(0);
    EXPECT_EQ(win.MeasureValue, 4);
    EXPECT_EQ(win.Properties.at(MissionPropertyType::Hero), 3);
    EXPECT_EQ(account.ChallengeHard.AttemptCount, 7);
    EXPECT_EQ(account.ChallengeHard.LifeAdTicket, 2);
    EXPECT_EQ(account.AllDailyMissions[0].MeasureType, MissionMeasureType::Distance);
}

TEST(UserState, HasLettersInThePlayersLanguage) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    LocalizationManager::Load();
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    commons::UserState state;
    state.mutable_userdata()->set_userid("kim");
    state.set_selectedheroid("1");
    state.set_selectedskinid("101");
    // The first subject is the key of a localized text, the second is plain text, which must be
    // shown unchanged.
    for (const char* subject : {"mail_welcome_subject", "Back at noon"})
        state.add_mailbox()->set_subject(subject);
    const std::vector<Mail> letters = UserStateExtensions::GetUserData(state).Mailbox;
    EXPECT_EQ(InPlayersLanguage(letters.at(0).Subject), "환영해요!");
    EXPECT_EQ(InPlayersLanguage(letters.at(1).Subject), "Back at noon");
}

TEST(UserState, ConvertsTimesWithoutOverflow) {
    google::protobuf::Timestamp latest;
    latest.set_seconds(INT64_MAX);
    // Seconds beyond the range of DateTime must end at Never and not wrap around to some earlier
    // time.
    EXPECT_EQ(TimeOf(latest).UnixSeconds(), Never.UnixSeconds());
    EXPECT_EQ(TimeOf({}), DateTime());
    // The quarter of a second shows that the fraction survives the way to a timestamp and back.
    const DateTime now = DateTime::FromUnixSeconds(1'800'000'000).AddSeconds(0.25);
    EXPECT_EQ(TimeOf(TimestampOf(now)), now);
}

}  // namespace
}  // namespace Orvanta
