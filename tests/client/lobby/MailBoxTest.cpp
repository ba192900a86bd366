/*
 * Tests the mailbox screen of the lobby against a simulated backend. The fixture keeps one user
 * state on the backend's side. Its handlers change that state under a lock, note the reading,
 * changing and deleting of letters as text, and answer with a copy of the whole state. The tests
 * drive the screen by events, clicks and frames, then compare the listed letters and the noted
 * calls with the expected text.
 */
#include <mutex>

#include "account/AddTaskClaims.h"
#include "calls/Mail.h"
#include "calls/Reward.h"
#include "lobby/LobbyFixture.h"
#include "lobby/mail/MailBoxUI.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "presentation/popups/WebViewUI.h"

namespace Orvanta {
namespace {

// Kim has four letters. The one of day 5 has a reward.
class MailScreen : public Lobby {
protected:
    MailScreen() {
        // The tests refer to letters by their index in this order: 0 is day 3, 1 is day 1, 2 is
        // day 5 and 3 is day 2. The order is mixed on purpose of sorting: the screen has to
        // arrange them itself.
        AddLetter("day 3", 3, Commons::MailType::Normal);
        AddLetter("day 1", 1, Commons::MailType::Important);
        AddLetter("day 5", 5, Commons::MailType::Normal);
        AddLetter("day 2", 2, Commons::MailType::Important);
        (*account.mutable_claimabletasks())["day 5"] = 1;
        account.mutable_mailbox(2)->add_rewardids("gold_100");

        On(Calls::Sync::Sync, [](auto&, auto&) {});
        On(Calls::Reward::ClaimRewards, [this](auto& request, auto& response) {
            for (const std::string& task : request.taskids()) {
                // at() needs an existing entry, so a claim must name a task that the account has.
                // The value goes from 1 to -1.
                account.mutable_claimabletasks()->at(task) = -1;
                AddTaskClaims(response, task, {"gold_100"});
            }
        });
        On(Calls::Mail::ReadMail, [this](auto& request, auto&) {
            for (const std::string& id : request.mailids()) recordedCalls += "read " + id + ", ";
            for (Commons::Mail& letter : *account.mutable_mailbox())
                if (std::ranges::count(request.mailids(), letter.mailid())) letter.set_read(true);
        });
        On(Calls::Mail::ChangeMailType, [this](auto& request, auto&) {
            for (const std::string& id : request.importantmailids())
                recordedCalls += "important " + id + ", ";
            for (const std::string& id : request.normalmailids()) recordedCalls += "normal " + id + ", ";
        });
        On(Calls::Mail::DeleteMail, [this](auto& request, auto&) {
            auto& letters = *account.mutable_mailbox();
            for (const std::string& id : request.mailids()) {
                recordedCalls += "delete " + id + ", ";
                letters.erase(std::ranges::find(letters, id, &Commons::Mail::mailid));
            }
        });
    }

    template <class Call, class Work>
    void On(Call call, Work work) {
        backend.On(call, [this, work](auto&, auto& request, auto& response) {
            const std::lock_guard lock(guard);
            // The work comes before the copy below, so that the answer already holds its changes.
            // The lock covers both, because another call could otherwise alter the account during
            // the copy.
            work(request, response);
            *response.mutable_userstate() = account;
            return grpc::Status::OK;
        });
    }
    void AddLetter(const std::string& id, int day, Commons::MailType type) {
        Commons::Mail& letter = *account.add_mailbox();
        letter.set_mailid(id);
        letter.set_subject(id);
        letter.set_taskid(id);
        letter.set_type(type);
        letter.mutable_sentdate()->set_seconds(1'790'000'000 + day * 86400);
        letter.mutable_expiration()->set_seconds(1'900'000'000);
    }
    static std::string Listed() {
        std::string subjects;
        for (const MailBoxSlotData& slot :
            UIManager::Instance().GetUI<MailBoxUI>()->Object().GetInChildren<MailBoxScrollListUI>()->Data())
            subjects += slot.Mail.Subject + ", ";
        return subjects;
    }
    static void Choose(const std::string& id) {
        Post(MailBoxUIEvent{id});
        RunFrames(20);
    }
    // Waits until the noted calls equal the text exactly, in number and order. The lock is
    // released between the comparisons, so that handlers can go on. Waiting for the loading screen
    // to close keeps it from getting in the way of the next click.
    void ExpectCalls(const std::string& what) {
        RunUntil([&] {
            const std::lock_guard lock(guard);
            return recordedCalls == what;
        });
        recordedCalls.clear();
        RunUntil([] { return !UIManager::Instance().IsOpenedUI<CommonLoadingUI>(); });
        RunFrames(2);
    }

    std::mutex guard;  // the backend handles calls on other threads
    Commons::UserState account = KimWithGold(100);
    std::string recordedCalls;
};

TEST_F(MailScreen, ReportsAllChangesWhenItCloses) {
    Enter();
    EXPECT_TRUE(Item("_alarmMailBox").Active());
    Click("_btnMailBox");
    // Important letters come first, and within each type the newer ones: days 2 and 1 are
    // important, days 5 and 3 normal.
    EXPECT_EQ(Listed(), "day 2, day 1, day 5, day 3, ");
    EXPECT_EQ(Reads("_txtMailCount"), "4");
    Choose("day 3");
    Choose("day 3");
    Click("_btnImportant");
    EXPECT_EQ(Listed(), "day 3, day 2, day 1, day 5, ");
    Choose("day 2");
    Click("_btnImportant");
    // Day 2 becomes normal and then important again. It is still reported below, with the type it
    // has at the end.
    Click("_btnImportant");
    EXPECT_EQ(recordedCalls, "");
    Press("<Keyboard>/escape");
    // Day 3 was chosen twice but is reported once, and the ids are sorted instead of following the
    // clicks.
    ExpectCalls("read day 2, read day 3, important day 2, important day 3, ");
    EXPECT_TRUE(Item("_alarmMailBox").Active()) << "the unclaimed reward should be marked";
}

TEST_F(MailScreen, KeepsLettersUntilTheirRewardIsClaimed) {
    Enter();
    Click("_btnMailBox");
    Choose("day 5");
    Click("_btnDeleteCurrentMail");
    EXPECT_EQ(Reads("_messageTxt"), "Cannot delete the mail because the reward has not been claimed.");
    RunFrames(70);
    Click("_closeBtn");
    Click("_btnDeleteReadMail");
    EXPECT_EQ(recordedCalls, "") << "letters with a reward shouldn't be deleted";

    Click("_btnClaim");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>(); });
    Click("_btnCanvas");
    EXPECT_FALSE(Item("_btnClaim").Interactable());
    Click("_btnDeleteReadMail");
    // Day 5 is the only letter that was chosen, so it alone counts as read. Its reading isn't
    // reported separately before the deletion.
    ExpectCalls("delete day 5, ");
    EXPECT_EQ(Listed(), "day 2, day 1, day 3, ");
    EXPECT_FALSE(Item("_btnClaim")) << "the deleted letter should be closed";
    UIManager::Instance().CloseUI<MailBoxUI>();
    RunFrames(20);
    EXPECT_FALSE(Item("_alarmMailBox").Active()) << "letters that were listed shouldn't be marked as new";
}

TEST_F(MailScreen, OpensOnlyWebLinksAndShowsTheirAddress) {
    account.mutable_mailbox(0)->set_body("<link=https://example.com/news>All the news</link>");
    account.mutable_mailbox(1)->set_body("<link=file:///bin/sh>All the news</link>");
    Enter();
    Click("_btnMailBox");
    const auto clickOnLinkOf = [](const std::string& id) {
        Choose(id);
        SimulatedFinger::Mouse().Click(Item("_txtBody").ScreenPoint() + Vector2{40, -24});
        RunFrames(2);
    };
    // The file link has to come first, while no web view is open yet. The same click on day 3 then
    // shows that this position does hit a link.
    clickOnLinkOf("day 1");
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<WebViewUI>()) << "only web links should open";
    clickOnLinkOf("day 3");
    ASSERT_TRUE(UIManager::Instance().IsOpenedUI<WebViewUI>());
    EXPECT_EQ(Reads("_addressTxt"), "https://example.com/news");
}

TEST_F(MailScreen, ClaimsAllRewardsAtOnce) {
    (*account.mutable_claimabletasks())["day 2"] = 1;
    account.mutable_mailbox(3)->add_rewardids("gold_50");
    Enter();
    Click("_btnMailBox");
    Click("_btnAllClaim");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>(); });
    // The ClaimRewards handler grants gold_100 for each task, whatever the letter lists. Two tasks
    // therefore give 200, although the letter of day 2 names gold_50.
    EXPECT_EQ(Reads("_txtCount") + Reads("_txtAmount"), "\u00d7200")
        << "the gold of both letters should be added up";
    Click("_btnCanvas");
    // Claiming everything also marks the letters without a reward as read, and reports this while
    // the mailbox is still open.
    ExpectCalls("read day 1, read day 2, read day 3, read day 5, ");
    RunUntil([] { return !Item("_btnAllClaim").Interactable(); });  // disabled when the response has arrived
}

TEST_F(MailScreen, ShowsHowManyRewardsAreHidden) {
    for (const char* reward : {"gem_10", "stamp_20", "box_ticket", "gold_50"})
        account.mutable_mailbox(2)->add_rewardids(reward);
    for (const char* reward : {"gem_10", "stamp_20", "box_ticket", "gold_50", "super_coin_5", "box_rare"})
        account.mutable_mailbox(0)->add_rewardids(reward);
    Enter();
    Click("_btnMailBox");
    Choose("day 5");
    // Day 5 has five rewards, but gold_100 and gold_50 are of one kind, which leaves four, and
    // four fit. Day 3 has six different ones, so two are hidden.
    EXPECT_EQ(Reads("_txtMore"), "") << "equal rewards should count once";
    Choose("day 3");
    EXPECT_EQ(Reads("_txtMore"), "+2");
}

// The letter expires while it is open.
TEST_F(MailScreen, RemovesExpiredLetters) {
    Enter();
    Click("_btnMailBox");
    Choose("day 3");
    // The client must learn the new expiration while the letter is open, hence the sync. The
    // letter is then erased from the account too, so that no later answer brings it back.
    account.mutable_mailbox(0)->mutable_expiration()->set_seconds(Time().UtcNow().UnixSeconds() + 5);
    ResultOf(Client().Sync());
    RunFrames(2);
    account.mutable_mailbox()->erase(account.mutable_mailbox()->begin());
    RunFrames(6 * 60);
    RunUntil([] { return Listed() == "day 2, day 1, day 5, "; });
    EXPECT_FALSE(Item("_txtBody").Active());
}

}  // namespace
}  // namespace Orvanta
