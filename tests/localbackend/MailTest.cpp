/*
 * Follows the mail that a new account finds in its box: what may be done with it, when it leaves
 * and what becomes of its reward. Each step goes through kim.Ask, which replaces kim.State when it
 * succeeds, so later lines see the result.
 */
#include "TestAccount.h"
#include "calls/Mail.h"
#include "calls/Reward.h"
#include "calls/Sync.h"

namespace Orvanta::Backend {
namespace {

using LocalBackendMail = AccountTest;

TEST_F(LocalBackendMail, ComesOnceAndKeepsItsRewardTillItIsTaken) {
    ASSERT_EQ(kim.State.mailbox_size(), 1);
    const std::string id = kim.State.mailbox(0).mailid(), taskId = kim.State.mailbox(0).taskid();
    Frontend::ReadMailRequest read;
    read.add_mailids(id);
    // An id that no mail has is passed over and doesn't make the call fail.
    read.add_mailids("gone");
    EXPECT_TRUE(kim.Ask(Calls::Mail::ReadMail, read).userstate().mailbox(0).read());
    Frontend::ChangeMailTypeRequest type;
    type.add_importantmailids(id);
    kim.Ask(Calls::Mail::ChangeMailType, type);
    EXPECT_EQ(kim.State.mailbox(0).type(), Commons::MailType::Important);

    Frontend::DeleteMailRequest remove;
    remove.add_mailids(id);
    EXPECT_TRUE(kim.IsRefused(Calls::Mail::DeleteMail, remove));
    Frontend::ClaimRewardsRequest claim;
    claim.set_userid("kim");
    claim.add_taskids(taskId);
    EXPECT_EQ(kim.Ask(Calls::Reward::ClaimRewards, claim).taskclaims_size(), 1);
    EXPECT_EQ(kim.Purse().gem(), 30);
    kim.Ask(Calls::Mail::DeleteMail, remove);
    EXPECT_EQ(kim.State.mailbox_size(), 0);
    kim.Now += days(1);
    EXPECT_EQ(kim.Ask(Calls::Sync::Sync).userstate().mailbox_size(), 0);
}

TEST_F(LocalBackendMail, GoesWithItsRewardWhenItsTimeIsOver) {
    const Moment end = MomentOf(kim.State.mailbox(0).expiration());
    const std::string taskId = kim.State.mailbox(0).taskid();
    kim.Now = end - 1s;
    EXPECT_EQ(kim.Ask(Calls::Sync::Sync).userstate().mailbox_size(), 1);
    // The mail is gone at the very moment of its expiration, not just after it.
    kim.Now = end;
    EXPECT_EQ(kim.Ask(Calls::Sync::Sync).userstate().mailbox_size(), 0);
    // ClaimOf gives 0 for a task that isn't listed, so -1 shows that the entry is still there.
    EXPECT_EQ(kim.ClaimOf(taskId), -1);
}

}  // namespace
}  // namespace Orvanta::Backend
