/*
 * Follows the mailbox of one account while its clock is moved by hand. A letter names a task, and
 * its rewards are claimed through that task, so the tests watch the mailbox and the claim states
 * together. Setting kim.Now changes nothing in the mailbox until Sync is called, which delivers
 * new letters, removes expired ones and turns unclaimed mission rewards into a letter. Most tests
 * therefore move the clock, call Sync and then read kim.State.
 */
#include <map>

#include "TestAccount.h"
#include "calls/Mail.h"
#include "calls/Reward.h"
#include "calls/Sync.h"
#include "data/constants/GameConfigData.h"
#include "data/progression/MailData.h"
#include "rules/Missions.h"

namespace Orvanta::Backend {
namespace {

class Letters : public AccountTest {
protected:
    // Returns how many of the tasks had rewards to claim.
    int Claim(const std::vector<std::string>& taskIds) {
        Frontend::ClaimRewardsRequest claim;
        claim.set_userid("kim");
        claim.mutable_taskids()->Assign(taskIds.begin(), taskIds.end());
        // Tasks without a claimable reward are left out of the response instead of failing the
        // call, so claiming the same letter twice gives 1 and then 0.
        return kim.Call(Calls::Reward::ClaimRewards, claim).taskclaims_size();
    }
    static bool HasUnclaimedRewards(const Commons::Mail& mail) {
        return mail.taskid().starts_with("unclaimed_");
    }
    // Returns the letter with the unclaimed rewards of earlier missions; empty if there is none.
    Commons::Mail UnclaimedRewards() {
        // Takes the first match and returns a copy, which later calls can't change.
        const auto letter = std::ranges::find_if(kim.State.mailbox(), HasUnclaimedRewards);
        return letter == kim.State.mailbox().end() ? Commons::Mail() : *letter;
    }
    void Sync() { kim.Call(Calls::Sync::Sync); }
};

TEST_F(Letters, ArriveOnceAndCantBeDeletedBeforeTheirRewardIsClaimed) {
    ASSERT_EQ(kim.State.mailbox_size(), 1);
    // Both are copies, because the letter they come from is deleted below.
    const std::string id = kim.State.mailbox(0).mailid(), taskId = kim.State.mailbox(0).taskid();
    Frontend::ReadMailRequest read;
    read.add_mailids(id);
    // An unknown ID must not keep the other letters from being marked as read.
    read.add_mailids("gone");
    EXPECT_TRUE(kim.Call(Calls::Mail::ReadMail, read).userstate().mailbox(0).read());
    Frontend::ChangeMailTypeRequest type;
    type.add_importantmailids(id);
    kim.Call(Calls::Mail::ChangeMailType, type);
    EXPECT_EQ(kim.State.mailbox(0).type(), Commons::MailType::Important);

    Frontend::DeleteMailRequest remove;
    remove.add_mailids(id);
    // The same request is refused here and accepted after the claim, so the unclaimed reward is
    // the reason for the refusal.
    EXPECT_FALSE(kim.TryCall(Calls::Mail::DeleteMail, remove));
    EXPECT_EQ(Claim({taskId}), 1);
    EXPECT_EQ(kim.UserData().gem(), 30);
    kim.Call(Calls::Mail::DeleteMail, remove);
    EXPECT_EQ(kim.State.mailbox_size(), 0);
    // Another Sync must not deliver the deleted letter again.
    Sync();
    EXPECT_EQ(kim.State.mailbox_size(), 0);
}

TEST_F(Letters, ExpireTogetherWithTheirReward) {
    const Moment expiration = MomentOf(kim.State.mailbox(0).expiration());
    const std::string taskId = kim.State.mailbox(0).taskid();
    const auto isThere = [&] {
        return std::ranges::count(kim.State.mailbox(), taskId, &Commons::Mail::taskid);
    };
    // The expiration is the first moment at which the letter is gone: it is still there one second
    // earlier. Its reward then counts as claimed, so it can't be collected any more.
    kim.Now = expiration - 1s;
    Sync();
    EXPECT_TRUE(isThere());
    kim.Now = expiration;
    Sync();
    EXPECT_FALSE(isThere());
    EXPECT_EQ(kim.ClaimStateOf(taskId), AlreadyClaimed);
}

TEST_F(Letters, ArriveOnTheirDayOrWhenTheirMissionIsDone) {
    std::map<int, int> lettersOfDay;
    for (int day = 1; day <= 14; ++day) {
        // Sync comes before the clock moves on, so the entry of a day holds the number of letters
        // on that day, starting with day 1.
        Sync();
        lettersOfDay[day] = kim.State.mailbox_size();
        kim.Now += days(1);
    }
    int datedLetters = 0;
    for (const auto& [taskId, letter] : DataManager::MailData)
        if (letter.MissionType == MissionType::None) {
            ++datedLetters;
            // A day without an entry counts as 0. That suits letters of day 1, which are compared
            // with day 0, and it makes letters after day 14 fail.
            EXPECT_GT(lettersOfDay[letter.Day], lettersOfDay[letter.Day - 1]) << taskId;
        }
    // Also proves that no letter has expired within the 14 days and that none has come early for
    // an unfinished mission.
    EXPECT_EQ(kim.State.mailbox_size(), datedLetters);
    EXPECT_GE(datedLetters, 5);

    commons::GamePlayData race;
    race.add_keys(commons::Mission::TotalMoveDistance);
    commons::MissionRecord& record = *race.add_values()->add_records();
    record.set_measuretype(commons::Mission::Measure::Distance);
    constexpr bool countsWins = true;
    // The distances add up to 42,195 metres. The state is checked before each run is counted, so
    // the second pass proves that 42,000 metres aren't enough.
    for (const int metres : {42'000, 195}) {
        Sync();
        EXPECT_EQ(kim.ClaimStateOf("mail_marathon"), NotAchieved);
        record.set_measurevalue(metres);
        CountRun(kim.State, race, MatchType::Matchmake, countsWins);
    }
    Sync();
    EXPECT_GT(kim.ClaimStateOf("mail_marathon"), 0);
}

// Daily and weekly missions are replaced when their time is over. Unclaimed rewards must not be lost then.
TEST_F(Letters, ContainUnclaimedMissionRewards) {
    const GameConfigValues& config = *DataManager::GameConfig;
    // Completes the daily missions with a value far above what they ask for. The weekly points
    // reach just the first milestone.
    for (Commons::DailyMission& mission : *kim.State.mutable_dailymissions())
        mission.mutable_record()->set_measurevalue(1'000'000);
    kim.State.set_weeklymissionpoint(config.WeeklyMissionMilestones.front());
    Sync();
    // Only one of the two IDs counts as a claim, which leaves 4 of the 5 daily missions unclaimed.
    EXPECT_EQ(Claim({config.DailyMissionTaskIdPrefix + "1", kim.State.dailymissions(0).taskid()}), 1);
    const int gold = kim.UserData().gold();

    // Rounds down to midnight and adds a day, so the clock stands exactly at the start of the next
    // day.
    kim.Now = std::chrono::floor<days>(kim.Now) + days(1);
    Sync();
    const std::string daily = UnclaimedRewards().taskid();
    EXPECT_EQ(UnclaimedRewards().rewardids_size(), 4 * 4 + 1)
        << "expected 4 rewards for each of 4 missions, and that for all missions";
    // The IDs of yesterday's missions no longer give anything, so the result is 1 instead of 3 and
    // no reward is paid twice.
    EXPECT_EQ(Claim({daily, config.DailyMissionTaskIdPrefix + "2", config.DailyMissionAllclearTaskId}), 1);
    EXPECT_GE(kim.UserData().gold(), gold + 4 * 50);
    EXPECT_EQ(Claim({daily}), 0);

    Frontend::DeleteMailRequest remove;
    remove.add_mailids(daily);
    kim.Call(Calls::Mail::DeleteMail, remove);
    // Together with the day above, this is 7 days after the start, so a new week has begun
    // whatever the first weekday was.
    kim.Now += days(6);
    Sync();
    EXPECT_FALSE(kim.State.claimabletasks().contains(daily))
        << "the task of a deleted letter must be removed";
    const std::string weekly = UnclaimedRewards().taskid();
    EXPECT_NE(weekly, daily);
    EXPECT_EQ(UnclaimedRewards().rewardids(0), "box_rare");
    EXPECT_EQ(kim.ClaimStateOf(config.WeeklyMissionTaskIds.front()), NotAchieved);
    EXPECT_EQ(Claim({weekly}), 1);

    // Nobody made progress on the new missions, so the one letter left is the weekly one, which
    // was claimed but not deleted.
    kim.Now += days(1);
    Sync();
    EXPECT_EQ(std::ranges::count_if(kim.State.mailbox(), HasUnclaimedRewards), 1)
        << "no letter must arrive if no reward was left unclaimed";
}

}  // namespace
}  // namespace Orvanta::Backend
