/*
 * Runs the calls between players on one shared database and checks friendships, party invitations,
 * presence and referrals. Each TestAccount has its own state and clock, so what one player does
 * shows in the state of another only after that player's next call. The helpers build requests
 * from a runner tag or a party id. Befriend takes the two steps that an invitation into a party
 * depends on: a friend request, and its acceptance by the other player.
 */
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

// Returns a request that concerns the player with this tag.
template <class Request>
Request To(const std::string& tag) {
    // Works for each request type that has a runner tag. Other fields keep their defaults.
    Request request;
    request.set_runnertag(tag);
    return request;
}
Frontend::RespondFriendInviteRequest AcceptRequestOf(const std::string& tag) {
    auto response = To<Frontend::RespondFriendInviteRequest>(tag);
    response.set_accept(true);
    return response;
}

class Friends : public AccountTest {
protected:
    // The fixture's base provides a third player, kim. All three use the same store and thus see
    // each other's requests.
    TestAccount lee{store, "lee"}, ann{store, "ann"};

    void Befriend(TestAccount& host, TestAccount& guest) {
        // The order matters: the guest can only accept a request that the host has already sent,
        // and names the host's tag to do so.
        host.Call(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>(TagOf(guest)));
        guest.Call(Calls::Friend::RespondFriendInvite, AcceptRequestOf(TagOf(host)));
    }
    static std::string TagOf(const TestAccount& player) { return player.State.userdata().runnertag(); }
    static std::string FriendsOf(TestAccount& player) {
        // The friendship may have been changed by the other player's call, so the state has to be
        // refreshed before it is read.
        player.Call(Calls::Sync::Sync);
        std::string tags;
        for (const std::string& tag : player.State.userdata().friendrunnertags()) tags += tag + " ";
        return tags;
    }
    // Fetches the friend requests to the player, and returns the tags of their senders. Requests that are
    // fetched for the first time are marked as new.
    static std::string FetchRequestsTo(TestAccount& player) {
        const auto list = player.Call(Calls::Friend::ListFriendInvites);
        // Known requests come before new ones, and a blank follows each tag. One known and one new
        // request would give "kim#0001 new ann#0001 ".
        std::string tags;
        for (const auto& invite : list.invites()) tags += invite.fromrunnertag() + " ";
        for (const auto& invite : list.newinvites()) tags += "new " + invite.fromrunnertag() + " ";
        return tags;
    }
    static Frontend::CreateGroupRequest NewParty(const std::string& id) {
        Frontend::CreateGroupRequest request;
        request.set_roomid(id);
        return request;
    }
    static Frontend::InviteRequest InvitationInto(const std::string& party, const TestAccount& guest) {
        auto request = To<Frontend::InviteRequest>(TagOf(guest));
        request.set_roomid(party);
        return request;
    }
    static Frontend::RespondInviteRequest AcceptInvitationInto(const std::string& party) {
        Frontend::RespondInviteRequest request;
        request.set_roomid(party);
        request.set_accept(true);
        return request;
    }
};

TEST_F(Friends, MustBothAgree) {
    const auto toLee = To<Frontend::FriendInviteRequest>("lee#0001");
    kim.Call(Calls::Friend::FriendInvite, toLee);
    const auto fromKim = AcceptRequestOf("kim#0001");
    EXPECT_FALSE(ann.TryCall(Calls::Friend::RespondFriendInvite, fromKim))
        << "only the invited player may respond";
    EXPECT_FALSE(kim.TryCall(Calls::Friend::RespondFriendInvite, AcceptRequestOf("lee#0001")))
        << "a player must not accept their own request";
    EXPECT_EQ(FetchRequestsTo(lee), "new kim#0001 ");
    // The first request has been fetched by now, so sending it again must neither add a second
    // entry nor make the old one new.
    kim.Call(Calls::Friend::FriendInvite, toLee);
    EXPECT_EQ(FetchRequestsTo(lee), "kim#0001 ") << "a repeated request must not be listed as new";

    lee.Call(Calls::Friend::RespondFriendInvite, fromKim);
    EXPECT_EQ(FriendsOf(kim), "lee#0001 ");
    EXPECT_EQ(FriendsOf(lee), "kim#0001 ");
    // Accepting a request also removes it from the list.
    EXPECT_EQ(FetchRequestsTo(lee), "");
    EXPECT_FALSE(kim.TryCall(Calls::Friend::FriendInvite, toLee)) << "a request to a friend must be rejected";
    Frontend::GetMmrLeaderboardRequest board;
    board.set_friendsonly(true);
    // The board for friends includes the player who asks: one friend makes two entries.
    EXPECT_EQ(kim.Call(Calls::Leaderboard::GetMmrLeaderboard, board).leaderboard_size(), 2);

    kim.Call(Calls::Friend::RemoveFriend, To<Frontend::RemoveFriendRequest>("lee#0001"));
    // Either player can end the friendship for both. The joined string is empty only if both lists
    // are.
    EXPECT_EQ(FriendsOf(kim) + FriendsOf(lee), "");
}

TEST_F(Friends, CanDeclineRequestsAndAreRemovedWithTheirAccount) {
    kim.Call(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("lee#0001"));
    // The field `accept` is false by default.
    const auto declined = To<Frontend::RespondFriendInviteRequest>("kim#0001");
    lee.Call(Calls::Friend::RespondFriendInvite, declined);
    // Declining creates no friendship on either side and also removes the request.
    EXPECT_EQ(FriendsOf(kim) + FriendsOf(lee) + FetchRequestsTo(lee), "");

    // An earlier refusal doesn't stop the two from becoming friends later.
    Befriend(kim, lee);
    ann.Call(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("kim#0001"));
    // One of the deleted players is a friend and the other has an open request, so both kinds of
    // traces must disappear.
    lee.Call(Calls::UserData::DeleteUser);
    ann.Call(Calls::UserData::DeleteUser);
    EXPECT_EQ(FriendsOf(kim) + FetchRequestsTo(kim), "");
}

TEST_F(Friends, AreFoundByName) {
    // A query matches a part of the name, whatever its case and the blanks around it, or a
    // complete tag. Parts that all tags share, such as "#" or "0001", find nobody, and the
    // characters with a meaning in SQL are taken literally.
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
    // An empty name gives the queries "" and "#" something that they could find by mistake.
    TestAccount nameless(store, "");
    for (const auto& c : cases) {
        Frontend::SearchRunnerRequest request;
        request.set_query(c.query);
        // The search doesn't leave out the player who asks: kim finds the tag kim#0001.
        const auto response = kim.Call(Calls::Friend::SearchRunner, request);
        std::string found;
        for (const std::string& tag : response.runnertags()) found += tag + " ";
        EXPECT_EQ(found, c.found) << c.query;
    }
}

TEST_F(Friends, GetALimitedNumberOfFriendRequests) {
    int rejected = 0;
    // Each request comes from another account, so none is a repetition. Of 60 requests 10 are
    // rejected, which puts the limit at 50 open requests.
    for (int i = 0; i < 60; ++i)
        rejected += !TestAccount(store, "fan" + std::to_string(i))
                         .TryCall(Calls::Friend::FriendInvite, To<Frontend::FriendInviteRequest>("kim#0001"));
    EXPECT_EQ(rejected, 10);
    // Here kim sends the request, so the full list of requests to kim doesn't get in the way.
    Befriend(kim, lee);
    lee.Call(Calls::Group::CreateGroup, NewParty("12345"));
    EXPECT_TRUE(lee.TryCall(Calls::Group::Invite, InvitationInto("12345", kim)))
        << "invitations of friends must be accepted although there are many requests";
    // Moves only kim's clock, which is the one that counts when kim fetches the list.
    kim.Now += days(31);
    EXPECT_EQ(FetchRequestsTo(kim), "") << "requests must expire";
}

TEST_F(Friends, CanInviteEachOtherIntoAParty) {
    Befriend(kim, lee);
    EXPECT_FALSE(kim.TryCall(Calls::Group::Invite, InvitationInto("", lee)))
        << "an invitation without a party must be rejected";
    kim.Call(Calls::Group::CreateGroup, NewParty("12345"));
    EXPECT_FALSE(kim.TryCall(Calls::Group::Invite, InvitationInto("12345", ann)))
        << "players who aren't friends must not be invited";
    EXPECT_FALSE(lee.TryCall(Calls::Group::Invite, InvitationInto("12345", kim)))
        << "only members may invite players";
    kim.Call(Calls::Group::Invite, InvitationInto("12345", lee));
    EXPECT_FALSE(ann.TryCall(Calls::Group::RespondInvite, AcceptInvitationInto("12345")))
        << "only invited players may join by invitation";

    const auto invites = lee.Call(Calls::Group::ListInvites);
    // Stops the test here if the number is wrong, since the lines below read the first element.
    ASSERT_EQ(invites.newinvites_size(), 1);
    EXPECT_EQ(invites.newinvites(0).fromrunnertag(), "kim#0001");
    EXPECT_EQ(invites.newinvites(0).roomid(), "12345");
    EXPECT_GT(MomentOf(invites.newinvites(0).expiration()), lee.Now);

    lee.Call(Calls::Group::CreateGroup, NewParty("6"));  // Lee leaves this party to join the other one
    lee.Call(Calls::Group::RespondInvite, AcceptInvitationInto("12345"));
    EXPECT_EQ(lee.State.currentgroupid(), "12345");
    // Lee was the only member, so the party is deleted when the last player leaves it.
    EXPECT_FALSE(store.Run("SELECT 1 FROM party WHERE id = '6'"));
    EXPECT_FALSE(lee.TryCall(Calls::Group::RespondInvite, AcceptInvitationInto("12345")))
        << "an invitation must be usable only once";

    kim.Call(Calls::Group::LeaveGroup);
    // Lee's state is refreshed first, so the check sees the party as it is after the founder has
    // left.
    lee.Call(Calls::Sync::Sync);
    EXPECT_EQ(lee.State.currentgroupid(), "12345") << "a party must continue without its founder";
}

TEST_F(Friends, CantUseExpiredInvitationsOrJoinAFullParty) {
    kim.Call(Calls::Group::CreateGroup, NewParty("12345"));
    std::vector<std::unique_ptr<TestAccount>> fans;
    for (int i = 0; i < 5; ++i) {
        fans.push_back(std::make_unique<TestAccount>(store, "fan" + std::to_string(i)));
        Befriend(kim, *fans.back());
        // The fifth fan becomes a friend but gets no invitation, and is used below to test an
        // invitation into a full party.
        if (i < 4) kim.Call(Calls::Group::Invite, InvitationInto("12345", *fans.back()));
    }
    // With the host, these three make four members, which fills the party. The fourth fan is then
    // rejected despite a valid invitation.
    for (int i = 0; i < 3; ++i) fans[i]->Call(Calls::Group::RespondInvite, AcceptInvitationInto("12345"));
    EXPECT_FALSE(fans[3]->TryCall(Calls::Group::RespondInvite, AcceptInvitationInto("12345")));
    // The fifth fan is a friend, so the full party is the reason why this invitation fails.
    EXPECT_FALSE(kim.TryCall(Calls::Group::Invite, InvitationInto("12345", *fans[4])));
    // Frees a place, so that the rejection further down can only come from the expired invitation.
    fans[0]->Call(Calls::Group::LeaveGroup);
    // The failed attempt to join hasn't used up the invitation.
    EXPECT_EQ(fans[3]->Call(Calls::Group::ListInvites).newinvites_size(), 1);
    fans[3]->Now += 11min;
    EXPECT_FALSE(fans[3]->TryCall(Calls::Group::RespondInvite, AcceptInvitationInto("12345")));
    // The invitation was listed before and would appear among the known ones, but expired
    // invitations are left out.
    EXPECT_EQ(fans[3]->Call(Calls::Group::ListInvites).invites_size(), 0);
}

TEST_F(Friends, SeeAPlayerAsOfflineIfTheGameStopsPinging) {
    Befriend(kim, lee);
    // Sets the presence directly for one stream. Each open window of the game has its own stream,
    // so the windows of a player report independently.
    const auto ping = [this](const char* streamId, Moment now, auto status) {
        SetPresence({.State = kim.State, .Now = now, .Store = store, .StreamId = streamId}, status);
    };
    ping("a window", kim.Now, Frontend::PING_ONLINE);
    ping("another window", kim.Now, Frontend::PING_IN_GAME);
    Frontend::ListOnlineStatusesRequest request;
    request.add_runnertags("kim#0001");
    const auto statusSeenByLee = [&] {
        return lee.Call(Calls::Friend::ListOnlineStatuses, request).statuses(0).status();
    };
    // If several windows report, being in a game takes precedence over being online.
    EXPECT_EQ(statusSeenByLee(), Frontend::PING_IN_GAME);
    lee.Now += 59s;
    // Only the first window pings again. Two seconds later, the last ping of the other one is 61
    // seconds old and no longer counts, while this one still does.
    ping("a window", lee.Now, Frontend::PING_ONLINE);
    lee.Now += 2s;
    EXPECT_EQ(statusSeenByLee(), Frontend::PING_ONLINE);
    // The newest ping is now 62 seconds old, so no window is left that keeps the player online.
    lee.Now += 60s;
    EXPECT_EQ(statusSeenByLee(), Frontend::PING_OFFLINE);
}

// Only friends may see whether a player is online, and the code of the player's party.
TEST_F(Friends, SeeThePartyCodeThatOtherPlayersDont) {
    Befriend(kim, lee);
    kim.Call(Calls::Group::CreateGroup, NewParty("12345"));
    Frontend::ListOnlineStatusesRequest request;
    // The answer has one entry for each requested tag, in the same order, even for unknown and
    // repeated tags. Index 2 is therefore the second entry for kim.
    for (const char* tag : {"kim#0001", "nobody#7", "kim#0001"}) request.add_runnertags(tag);
    EXPECT_EQ(lee.Call(Calls::Friend::ListOnlineStatuses, request).statuses(2).roomid(), "12345");
    // Players who aren't friends get the same number of entries, but without the party's code.
    const auto seen = ann.Call(Calls::Friend::ListOnlineStatuses, request);
    ASSERT_EQ(seen.statuses_size(), 3);
    EXPECT_EQ(seen.statuses(0).roomid(), "");
}

// A player can enter the referral code of one other player, who gets a letter with rewards at the next call.
// The number of rewarded referrals is limited.
TEST_F(Friends, AreRewardedForReferrals) {
    // The first call fills in the player's own code. Letters that are already in the mailbox are
    // counted, so that only later ones are checked.
    kim.Call(Calls::Sync::Sync);
    const std::string code = kim.State.referralsummary().code();
    const size_t letters = size_t(kim.State.mailbox_size());
    const auto submitCode = [](TestAccount& newPlayer, const std::string& referralCode) {
        Frontend::SubmitReferralCodeRequest request;
        request.set_referralcode(referralCode);
        return newPlayer.TryCall(Calls::Referral::SubmitReferralCode, request);
    };
    for (const char* wrong : {"", "x", "99999", "-1"}) EXPECT_FALSE(submitCode(lee, wrong)) << wrong;
    EXPECT_FALSE(submitCode(kim, code)) << "players must not use their own code";
    const int gold = lee.UserData().gold();
    EXPECT_TRUE(submitCode(lee, code));
    EXPECT_GT(lee.UserData().gold(), gold);
    EXPECT_FALSE(submitCode(lee, code)) << "players must not submit a second code";
    EXPECT_TRUE(submitCode(ann, code));
    // The second call must not deliver the same rewards again.
    for (int call = 0; call < 2; ++call) kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(kim.State.referralsummary().count(), 2);
    // Two referrals between two calls arrive in a single letter, which carries two reward ids.
    ASSERT_EQ(kim.State.mailbox_size(), int(letters) + 1);
    const Commons::Mail& letter = kim.State.mailbox(int(letters));
    EXPECT_EQ(letter.rewardids_size(), 2);
    EXPECT_EQ(kim.ClaimStateOf(letter.taskid()), 1);

    // Sets the counter to its limit directly, which saves the test from creating that many
    // players. The next player can still submit the code, but no further letter arrives for its
    // owner.
    kim.State.mutable_referralsummary()->set_count(DataManager::SupplyConsts->MaxRewardedReferrals);
    TestAccount eve(store, "eve");
    EXPECT_TRUE(submitCode(eve, code));
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(kim.State.mailbox_size(), int(letters) + 1)
        << "the number of rewarded referrals must be limited";
}

}  // namespace
}  // namespace Orvanta::Backend
