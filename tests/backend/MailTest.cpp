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

class MailOfAccounts : public AccountTest {
protected:
    // Returns how many of the tasks had rewards to claim.
    int Claim(const std::vector<std::string>& taskIds) {
        Frontend::ClaimRewardsRequest claim;
        claim.set_userid("kim");
        claim.mutable_taskids()->Assign(taskIds.begin(), taskIds.end());
        return kim.Ask(Calls::Reward::ClaimRewards, claim).taskclaims_size();
    }
    static bool IsOfUnclaimed(const Commons::Mail& mail) { return mail.taskid().starts_with("unclaimed_"); }
    Commons::Mail Unclaimed() {
        const auto letter = std::ranges::find_if(kim.State.mailbox(), IsOfUnclaimed);
        return letter == kim.State.mailbox().end() ? Commons::Mail() : *letter;
    }
    void Sync() { kim.Ask(Calls::Sync::Sync); }
};

TEST_F(MailOfAccounts, ArrivesOnceAndCantBeDeletedBeforeItsRewardIsClaimed) {
    ASSERT_EQ(kim.State.mailbox_size(), 1);
    const std::string id = kim.State.mailbox(0).mailid(), taskId = kim.State.mailbox(0).taskid();
    Frontend::ReadMailRequest read;
    read.add_mailids(id);
    read.add_mailids("gone");
    EXPECT_TRUE(kim.Ask(Calls::Mail::ReadMail, read).userstate().mailbox(0).read());
    Frontend::ChangeMailTypeRequest type;
    type.add_importantmailids(id);
    kim.Ask(Calls::Mail::ChangeMailType, type);
    EXPECT_EQ(kim.State.mailbox(0).type(), Commons::MailType::Important);

    Frontend::DeleteMailRequest remove;
    remove.add_mailids(id);
    EXPECT_TRUE(kim.IsRefused(Calls::Mail::DeleteMail, remove));
    EXPECT_EQ(Claim({taskId}), 1);
    EXPECT_EQ(kim.Purse().gem(), 30);
    kim.Ask(Calls::Mail::DeleteMail, remove);
    EXPECT_EQ(kim.State.mailbox_size(), 0);
    Sync();
    EXPECT_EQ(kim.State.mailbox_size(), 0);
}

TEST_F(MailOfAccounts, ExpiresTogetherWithItsReward) {
    const Moment end = MomentOf(kim.State.mailbox(0).expiration());
    const std::string taskId = kim.State.mailbox(0).taskid();
    const auto isThere = [&] {
        return std::ranges::count(kim.State.mailbox(), taskId, &Commons::Mail::taskid);
    };
    kim.Now = end - 1s;
    Sync();
    EXPECT_TRUE(isThere());
    kim.Now = end;
    Sync();
    EXPECT_FALSE(isThere());
    EXPECT_EQ(kim.ClaimOf(taskId), -1);
}

TEST_F(MailOfAccounts, ArrivesOnItsDayOrWhenItsMissionIsDone) {
    std::map<int, int> lettersOfDay;
    for (int day = 1; day <= 14; ++day) {
        Sync();
        lettersOfDay[day] = kim.State.mailbox_size();
        kim.Now += days(1);
    }
    int onTheirDay = 0;
    for (const auto& [taskId, letter] : DataManager::MailData)
        if (letter.MissionType == MissionType::None) {
            ++onTheirDay;
            EXPECT_GT(lettersOfDay[letter.Day], lettersOfDay[letter.Day - 1]) << taskId;
        }
    EXPECT_EQ(kim.State.mailbox_size(), onTheirDay);
    EXPECT_GE(onTheirDay, 5);

    commons::GamePlayData race;
    race.add_keys(commons::Mission::TotalMoveDistance);
    commons::MissionRecord& record = *race.add_values()->add_records();
    record.set_measuretype(commons::Mission::Measure::Distance);
    for (const int metres : {42'000, 195}) {
        Sync();
        EXPECT_EQ(kim.ClaimOf("mail_marathon"), 0);
        record.set_measurevalue(metres);
        CountRun(kim.State, race, MatchType::Matchmake, true);
    }
    Sync();
    EXPECT_GT(kim.ClaimOf("mail_marathon"), 0);
}

// Daily and weekly missions are replaced when their time is over. Unclaimed rewards must not be lost then.
TEST_F(MailOfAccounts, ContainsUnclaimedMissionRewards) {
    const GameConfigValues& config = *DataManager::GameConfig;
    for (Commons::DailyMission& mission : *kim.State.mutable_dailymissions())
        mission.mutable_record()->set_measurevalue(1'000'000);
    kim.State.set_weeklymissionpoint(config.WeeklyMissionMilestones.front());
    Sync();
    EXPECT_EQ(Claim({config.DailyMissionTaskIdPrefix + "1", kim.State.dailymissions(0).taskid()}), 1);
    const int gold = kim.Purse().gold();

    kim.Now = std::chrono::floor<days>(kim.Now) + days(1);
    Sync();
    const std::string daily = Unclaimed().taskid();
    EXPECT_EQ(Unclaimed().rewardids_size(), 4 * 4 + 1)
        << "expected 4 rewards for each of 4 missions, and that for all missions";
    EXPECT_EQ(Claim({daily, config.DailyMissionTaskIdPrefix + "2", config.DailyMissionAllclearTaskId}), 1);
    EXPECT_GE(kim.Purse().gold(), gold + 4 * 50);
    EXPECT_EQ(Claim({daily}), 0);

    Frontend::DeleteMailRequest remove;
    remove.add_mailids(daily);
    kim.Ask(Calls::Mail::DeleteMail, remove);
    kim.Now += days(6);
    Sync();
    EXPECT_FALSE(kim.State.claimabletasks().contains(daily))
        << "the task of a deleted letter must be removed";
    const std::string weekly = Unclaimed().taskid();
    EXPECT_NE(weekly, daily);
    EXPECT_EQ(Unclaimed().rewardids(0), "box_rare");
    EXPECT_EQ(kim.ClaimOf(config.WeeklyMissionTaskIds.front()), 0);
    EXPECT_EQ(Claim({weekly}), 1);

    kim.Now += days(1);
    Sync();
    EXPECT_EQ(std::ranges::count_if(kim.State.mailbox(), IsOfUnclaimed), 1)
        << "no letter must arrive if no reward was left unclaimed";
}

}  // namespace
}  // namespace Orvanta::Backend
