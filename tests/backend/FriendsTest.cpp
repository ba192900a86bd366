#include "TestAccount.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "calls/Leaderboard.h"
#include "calls/Referral.h"
#include "calls/Sync.h"
#include "calls/UserData.h"
#include "data/constants/SupplyConsts.h"
#include "rules/people/Presence.h"

namespace Orvanta::Backend {
namespace {

template <class Request>
Request To(const std::string& tag) {
    Request request;
    request.set_runnertag(tag);
    return request;
}
template <class Request>
Request WithAnswer(Request request, bool accept = true) {
    request.set_accept(accept);
    return request;
}

class Friends : public AccountTest {
protected:
    TestAccount lee{store, "lee"}, ann{store, "ann"};

    void Befriend(TestAccount& host, TestAccount& guest) {
        host.Ask(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>(TagOf(guest)));
        guest.Ask(Calls::Friend::RespondFriendInvite,
            WithAnswer(To<Frontend::RespondFriendInviteRequest>(TagOf(host))));
    }
    static std::string TagOf(const TestAccount& player) { return player.State.userdata().runnertag(); }
    static std::string FriendsOf(TestAccount& player) {
        player.Ask(Calls::Sync::Sync);
        std::string tags;
        for (const std::string& tag : player.State.userdata().friendrunnertags()) tags += tag + " ";
        return tags;
    }
    static std::string RequestsTo(TestAccount& player) {
        const auto list = player.Ask(Calls::Friend::ListFriendInvites);
        std::string tags;
        for (const auto& each : list.invites()) tags += each.fromrunnertag() + " ";
        for (const auto& each : list.newinvites()) tags += "new " + each.fromrunnertag() + " ";
        return tags;
    }
    static Frontend::CreateGroupRequest Party(const std::string& id) {
        Frontend::CreateGroupRequest request;
        request.set_roomid(id);
        return request;
    }
    static Frontend::InviteRequest Into(const std::string& party, const TestAccount& guest) {
        auto request = To<Frontend::InviteRequest>(TagOf(guest));
        request.set_roomid(party);
        return request;
    }
    static Frontend::RespondInviteRequest Join(const std::string& party) {
        Frontend::RespondInviteRequest request;
        request.set_roomid(party);
        request.set_accept(true);
        return request;
    }
};

TEST_F(Friends, MustBothAgree) {
    const auto toLee = To<Frontend::FriendInviteRequest>("lee#0001");
    kim.Ask(Calls::Friend::FriendInvite, toLee);
    const auto fromKim = WithAnswer(To<Frontend::RespondFriendInviteRequest>("kim#0001"));
    EXPECT_TRUE(ann.IsRefused(Calls::Friend::RespondFriendInvite, fromKim))
        << "only the invited player may respond";
    EXPECT_TRUE(kim.IsRefused(
        Calls::Friend::RespondFriendInvite, WithAnswer(To<Frontend::RespondFriendInviteRequest>("lee#0001"))))
        << "a player must not accept their own request";
    EXPECT_EQ(RequestsTo(lee), "new kim#0001 ");
    kim.Ask(Calls::Friend::FriendInvite, toLee);
    EXPECT_EQ(RequestsTo(lee), "kim#0001 ") << "a repeated request must not be listed as new";

    lee.Ask(Calls::Friend::RespondFriendInvite, fromKim);
    EXPECT_EQ(FriendsOf(kim), "lee#0001 ");
    EXPECT_EQ(FriendsOf(lee), "kim#0001 ");
    EXPECT_EQ(RequestsTo(lee), "");
    EXPECT_TRUE(kim.IsRefused(Calls::Friend::FriendInvite, toLee))
        << "a request to a friend must be rejected";
    Frontend::GetMmrLeaderboardRequest board;
    board.set_friendsonly(true);
    EXPECT_EQ(kim.Ask(Calls::Leaderboard::GetMmrLeaderboard, board).leaderboard_size(), 2);

    kim.Ask(Calls::Friend::RemoveFriend, To<Frontend::RemoveFriendRequest>("lee#0001"));
    EXPECT_EQ(FriendsOf(kim) + FriendsOf(lee), "");
}

TEST_F(Friends, CanDeclineAndAreRemovedWithTheirAccount) {
    kim.Ask(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("lee#0001"));
    lee.Ask(Calls::Friend::RespondFriendInvite,
        WithAnswer(To<Frontend::RespondFriendInviteRequest>("kim#0001"), false));
    EXPECT_EQ(FriendsOf(kim) + FriendsOf(lee) + RequestsTo(lee), "");

    Befriend(kim, lee);
    ann.Ask(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("kim#0001"));
    lee.Ask(Calls::UserData::DeleteUser);
    ann.Ask(Calls::UserData::DeleteUser);
    EXPECT_EQ(FriendsOf(kim) + RequestsTo(kim), "");
}

TEST_F(Friends, AreFoundByName) {
    const struct {
        const char *query, *found;
    } cases[] = {
        {"le", "lee#0001 "},
        {" LEE ", "lee#0001 "},
        {"n", "ann#0001 "},
        {"kim#0001", "kim#0001 "},
        {"0001", ""},
        {"#", ""},
        {"%", ""},
        {"' OR 1=1 --", ""},
        {"", ""},
    };
    TestAccount nameless(store, "");
    for (const auto& c : cases) {
        Frontend::SearchRunnerRequest request;
        request.set_query(c.query);
        const auto answer = kim.Ask(Calls::Friend::SearchRunner, request);
        std::string found;
        for (const std::string& tag : answer.runnertags()) found += tag + " ";
        EXPECT_EQ(found, c.found) << c.query;
    }
}

TEST_F(Friends, GetALimitedNumberOfRequests) {
    int refused = 0;
    for (int i = 0; i < 60; ++i)
        refused += TestAccount(store, "fan" + std::to_string(i))
                       .IsRefused(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("kim#0001"));
    EXPECT_EQ(refused, 10);
    Befriend(kim, lee);
    lee.Ask(Calls::Group::CreateGroup, Party("12345"));
    EXPECT_FALSE(lee.IsRefused(Calls::Group::Invite, Into("12345", kim)))
        << "invitations of friends must be accepted although there are many requests";
    kim.Now += days(31);
    EXPECT_EQ(RequestsTo(kim), "") << "requests must expire";
}

TEST_F(Friends, CanInviteEachOtherIntoAParty) {
    Befriend(kim, lee);
    EXPECT_TRUE(kim.IsRefused(Calls::Group::Invite, Into("", lee)))
        << "an invitation without a party must be rejected";
    kim.Ask(Calls::Group::CreateGroup, Party("12345"));
    EXPECT_TRUE(kim.IsRefused(Calls::Group::Invite, Into("12345", ann)))
        << "players who aren't friends must not be invited";
    EXPECT_TRUE(lee.IsRefused(Calls::Group::Invite, Into("12345", kim))) << "only members may invite players";
    kim.Ask(Calls::Group::Invite, Into("12345", lee));
    EXPECT_TRUE(ann.IsRefused(Calls::Group::RespondInvite, Join("12345")))
        << "only invited players may join by invitation";

    const auto invites = lee.Ask(Calls::Group::ListInvites);
    ASSERT_EQ(invites.newinvites_size(), 1);
    EXPECT_EQ(invites.newinvites(0).fromrunnertag(), "kim#0001");
    EXPECT_EQ(invites.newinvites(0).roomid(), "12345");
    EXPECT_GT(MomentOf(invites.newinvites(0).expiration()), lee.Now);

    lee.Ask(Calls::Group::CreateGroup, Party("6"));  // Lee leaves this party to join the other one
    lee.Ask(Calls::Group::RespondInvite, Join("12345"));
    EXPECT_EQ(lee.State.currentgroupid(), "12345");
    EXPECT_FALSE(store.Run("SELECT 1 FROM party WHERE id = '6'"));
    EXPECT_TRUE(lee.IsRefused(Calls::Group::RespondInvite, Join("12345"))) << "once is enough";

    kim.Ask(Calls::Group::LeaveGroup);
    lee.Ask(Calls::Sync::Sync);
    EXPECT_EQ(lee.State.currentgroupid(), "12345") << "a party must continue without its founder";
}

TEST_F(Friends, CantUseExpiredInvitationsOrJoinAFullParty) {
    kim.Ask(Calls::Group::CreateGroup, Party("12345"));
    std::vector<std::unique_ptr<TestAccount>> crowd;
    for (int i = 0; i < 5; ++i) {
        crowd.push_back(std::make_unique<TestAccount>(store, "fan" + std::to_string(i)));
        Befriend(kim, *crowd.back());
        if (i < 4) kim.Ask(Calls::Group::Invite, Into("12345", *crowd.back()));
    }
    for (int i = 0; i < 3; ++i) crowd[i]->Ask(Calls::Group::RespondInvite, Join("12345"));
    EXPECT_TRUE(crowd[3]->IsRefused(Calls::Group::RespondInvite, Join("12345")));
    EXPECT_TRUE(kim.IsRefused(Calls::Group::Invite, Into("12345", *crowd[4])));
    crowd[0]->Ask(Calls::Group::LeaveGroup);
    EXPECT_EQ(crowd[3]->Ask(Calls::Group::ListInvites).newinvites_size(), 1);
    crowd[3]->Now += 11min;
    EXPECT_TRUE(crowd[3]->IsRefused(Calls::Group::RespondInvite, Join("12345")));
    EXPECT_EQ(crowd[3]->Ask(Calls::Group::ListInvites).invites_size(), 0);
}

TEST_F(Friends, SeeAPlayerOfflineWhoseGameDoesntPing) {
    Befriend(kim, lee);
    const auto ping = [this](const char* line, const TestAccount& clock, auto doing) {
        SetPresence({.State = kim.State, .Now = clock.Now, .Store = store, .StreamId = line}, doing);
    };
    ping("a window", kim, Frontend::PING_ONLINE);
    ping("another", kim, Frontend::PING_IN_GAME);
    Frontend::ListOnlineStatusesRequest request;
    request.add_runnertags("kim#0001");
    const auto seen = [&] {
        return lee.Ask(Calls::Friend::ListOnlineStatuses, request).statuses(0).status();
    };
    EXPECT_EQ(seen(), Frontend::PING_IN_GAME);
    lee.Now += 59s;
    ping("a window", lee, Frontend::PING_ONLINE);
    lee.Now += 2s;
    EXPECT_EQ(seen(), Frontend::PING_ONLINE);
    lee.Now += 60s;
    EXPECT_EQ(seen(), Frontend::PING_OFFLINE);
}

// Only friends may see whether a player is online, and the code of the player's party.
TEST_F(Friends, SeeThePartyCodeThatOthersDont) {
    Befriend(kim, lee);
    kim.Ask(Calls::Group::CreateGroup, Party("12345"));
    Frontend::ListOnlineStatusesRequest request;
    for (const char* tag : {"kim#0001", "nobody#7", "kim#0001"}) request.add_runnertags(tag);
    EXPECT_EQ(lee.Ask(Calls::Friend::ListOnlineStatuses, request).statuses(2).roomid(), "12345");
    const auto seen = ann.Ask(Calls::Friend::ListOnlineStatuses, request);
    ASSERT_EQ(seen.statuses_size(), 3);
    EXPECT_EQ(seen.statuses(0).roomid(), "");
}

// A player can enter the referral code of one other player, who gets a letter with rewards at the next call.
// The number of rewarded referrals is limited.
TEST_F(Friends, AreRewardedForReferrals) {
    kim.Ask(Calls::Sync::Sync);
    const std::string code = kim.State.referralsummary().code();
    const size_t letters = size_t(kim.State.mailbox_size());
    const auto submitCode = [](TestAccount& guest, const std::string& whose) {
        Frontend::SubmitReferralCodeRequest request;
        request.set_referralcode(whose);
        return !guest.IsRefused(Calls::Referral::SubmitReferralCode, request);
    };
    for (const char* wrong : {"", "x", "99999", "-1"}) EXPECT_FALSE(submitCode(lee, wrong)) << wrong;
    EXPECT_FALSE(submitCode(kim, code)) << "players must not use their own code";
    const int gold = lee.Purse().gold();
    EXPECT_TRUE(submitCode(lee, code));
    EXPECT_GT(lee.Purse().gold(), gold);
    EXPECT_FALSE(submitCode(lee, code)) << "once is enough";
    EXPECT_TRUE(submitCode(ann, code));
    for (int call = 0; call < 2; ++call) kim.Ask(Calls::Sync::Sync);
    EXPECT_EQ(kim.State.referralsummary().count(), 2);
    ASSERT_EQ(kim.State.mailbox_size(), int(letters) + 1);
    const Commons::Mail& letter = kim.State.mailbox(int(letters));
    EXPECT_EQ(letter.rewardids_size(), 2);
    EXPECT_EQ(kim.ClaimOf(letter.taskid()), 1);

    kim.State.mutable_referralsummary()->set_count(DataManager::SupplyConsts->ReferralsPaid);
    TestAccount eve(store, "eve");
    EXPECT_TRUE(submitCode(eve, code));
    kim.Ask(Calls::Sync::Sync);
    EXPECT_EQ(kim.State.mailbox_size(), int(letters) + 1)
        << "the number of rewarded referrals must be limited";
}

}  // namespace
}  // namespace Orvanta::Backend
