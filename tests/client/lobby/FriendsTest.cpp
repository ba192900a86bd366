/*
 * Checks friends, friend requests, invitations and parties in two ways. The Friends tests run two
 * whole clients against a real BackendServer and advance them in turns, so that what one player
 * does can reach the other. The FriendsOfKim tests run one client in the lobby, with handlers that
 * a test can make slow, unresponsive or failing through shared atomic values. Handlers that a test
 * sets itself come before the step that leads to their calls.
 */
#include <atomic>

#include "BackendServer.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "lobby/LobbyFixture.h"
#include "lobby/friends/GroupRunnerUI.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/friends/RunnerPresence.h"
#include "lobby/party/PlayerInfoUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "screens/items/KeyFocus.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// The data belongs to the client that is running at the moment, so the tests read it within On or
// RunUntil of the player they mean.
const UserData& Self() {
    return UserDataManager::Instance().UserData;
}

void EnterName(TestClient& player, const std::string& name) {
    // ASSERT_TRUE needs a function without a return value and leaves only this function, not the
    // test that called it.
    ASSERT_TRUE(player.WaitsFor("_playerName"));
    player.Type(name + "\n");
    ASSERT_TRUE(player.RunUntil([&] { return Self().Nickname == name; }, 10));
    ASSERT_TRUE(player.GoesToTheLobby());
}

// A newer backend can send statuses that this game doesn't know.
TEST(StatusLabel, IsEmptyForAnUnknownStatus) {
    const auto unknownStatus = Frontend::ClientNotificationType(99);
    EXPECT_EQ(RunnerPresence::StatusLabel({.RunnerStatus = unknownStatus}), "");
    EXPECT_EQ(RunnerPresence::StatusLabel({.RunnerStatus = Frontend::PING_SHOP}), "SHOP");
}

// Kim and Lee play on two devices with the same backend.
class Friends : public testing::Test {
protected:
    // Comes before the clients because Start needs its address and certificate. Members are
    // destroyed in reverse order, so it also outlives both clients.
    const BackendServer backend{{.Folder = FreshFolder()}};
    std::unique_ptr<TestClient> kim = Start(), lee = Start();

    std::unique_ptr<TestClient> Start() const {
        return std::make_unique<TestClient>(
            backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    }
    template <class Condition>
    bool RunBothUntil(const Condition& condition) {
        // Runs one frame of each client in turn and gives up after 1200 rounds, so a condition
        // that is never met fails the test instead of blocking it. A client that has been reset is
        // skipped.
        for (int frame = 0; frame < 1200 && !condition(); ++frame)
            for (const auto& each : {kim.get(), lee.get()})
                if (each) each->RunFrames(1);
        return condition();
    }
    void WaitForItem(TestClient& player, const std::string& item) {
        ASSERT_TRUE(RunBothUntil([&] { return player.Sees(item); })) << item;
        player.RunFrames(2);
    }
    void ExpectText(TestClient& player, const std::string& item, const std::string& text) {
        // The result isn't needed here: if the time runs out, the comparison below fails and
        // prints the text that was there instead.
        RunBothUntil([&] { return player.Reads(item) == text; });
        EXPECT_EQ(player.Reads(item), text);
    }
    static std::string PartyOf(TestClient& player) {
        return player.On([] { return Self().CurrentGroupId; });
    }
    void TearDown() override { lee.reset(); }
};

TEST_F(Friends, FindEachOtherAndMeetInAParty) {
    EnterName(*kim, "Kim");
    EnterName(*lee, "Lee");
    kim->Touch("_btnFriends");
    WaitForItem(*kim, "_groupMainInput");
    kim->Touch("_groupMainInput");
    kim->Type("la\n");
    // "la" is in no name, while "le" below finds Lee, so a part of the name is enough and case
    // doesn't matter.
    ExpectText(*kim, "_groupEmpty", "Nobody has this name. Check the spelling.");
    kim->Type("le\n");  // the text field still has the focus
    WaitForItem(*kim, "_groupSlotRequest");
    EXPECT_EQ(kim->Reads("_groupSlotName"), "Lee");
    EXPECT_EQ(kim->On([] { return Focus().Focused()->objectName(); }), "_groupSlotRequest")
        << "the button of the first result should have the focus";
    kim->Touch("_groupSlotRequest");
    WaitForItem(*kim, "_groupSlotSend");

    WaitForItem(*lee, "_groupConfirm");
    EXPECT_TRUE(lee->Reads("_groupRunner").starts_with("Kim#"));
    // The alarm counts the waiting requests. It falls to 0 when Lee accepts, while the number of
    // friends rises to 1.
    ExpectText(*lee, "_groupAlarm", "1");
    lee->Touch("_groupConfirm");
    ExpectText(*kim, "_groupSlotStatus", "ONLINE");
    ExpectText(*lee, "_groupAlarm", "0");
    ExpectText(*lee, "_groupCount", "1");

    kim->Touch("_groupSlotInvite");
    // The popup for an invitation has the same button name as the one for the friend request
    // above.
    WaitForItem(*lee, "_groupConfirm");
    lee->Touch("_btnFriends");
    WaitForItem(*lee, "_groupMainInput");
    lee->RunFrames(60);
    lee->Touch("_groupToggles Invite");  // the invitation's popup doesn't cover this tab
    WaitForItem(*lee, "_groupSlotConfirm");
    lee->Touch("_groupConfirm");
    ExpectText(*kim, "_groupSlotStatus", "THIS PARTY");
    EXPECT_FALSE(lee->Sees("_groupMainInput")) << "the friends window should have closed";
    EXPECT_EQ(PartyOf(*lee), PartyOf(*kim));

    lee->RunFrames(60);
    lee->Touch("_btnParty");
    WaitForItem(*lee, "_groupPartyLeave");
    lee->Touch("_groupPartyLeave");
    ExpectText(*kim, "_groupSlotStatus", "ONLINE");
    EXPECT_EQ(PartyOf(*lee), "");
    // Ends Lee's client, which Kim should see as going offline. From here on, RunBothUntil
    // advances only Kim.
    lee.reset();
    ExpectText(*kim, "_groupSlotStatus", "OFFLINE");

    kim->Touch("_groupSlotRemove");
    WaitForItem(*kim, "_btnConfirm");
    EXPECT_EQ(kim->Reads("_messageTxt"), "Remove this friend? \"Lee\"");
    kim->Touch("_btnConfirm");
    EXPECT_TRUE(RunBothUntil([&] { return kim->On([] { return Self().FriendRunnerTags.empty(); }); }));
    kim->RunFrames(60);
    kim->Touch("_groupMainInput");
    kim->Type("le\n");
    WaitForItem(*kim, "_groupSlotRequest");  // so Kim can send a new request
}

// After a wrong code, the text field has the focus again.
TEST_F(Friends, CanCorrectAWrongPartyCode) {
    EnterName(*lee, "Lee");
    lee->Touch("_btnJoin");
    WaitForItem(*lee, "_roomCode");
    lee->Type("99999\n");
    WaitForItem(*lee, "_closeBtn");
    lee->RunFrames(60);
    lee->Touch("_closeBtn");
    lee->RunFrames(60);
    // Typed without touching the field first, so the text arrives only if the field has the focus.
    lee->Type("12345");
    EXPECT_EQ(lee->Reads("_roomCode"), "12345");
}

// The request stays in the friends window until the player is back in the lobby.
TEST_F(Friends, ArentDisturbedWhileTheyRace) {
    EnterName(*kim, "Kim");
    EnterName(*lee, "Lee");
    // Only the scene type is changed. No race is loaded, but the client now takes the player to be
    // in one.
    lee->On([] { GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME); });
    const std::string tag = lee->On([] { return Self().RunnerTag; });
    kim->On([&] { RunnerActions::RequestFriend(tag); });
    // A fixed number of frames, because the test expects that nothing appears. It gives the
    // request time to arrive at Lee's client.
    for (int frame = 0; frame < 200; ++frame) {
        kim->RunFrames(1);
        lee->RunFrames(1);
    }
    EXPECT_FALSE(lee->Sees("_groupConfirm"));
    lee->On([] { GameSceneManager::SetCurrentSceneType(SceneType::LOBBY); });
    lee->Touch("_btnFriends");
    // The request was kept during the race and is counted now, though no popup had shown it.
    ExpectText(*lee, "_groupAlarm", "1");
    lee->Touch("_groupToggles Request");
    WaitForItem(*lee, "_groupSlotConfirm");
    EXPECT_EQ(lee->Reads("_groupSlotName"), "Kim");
    lee->Touch("_groupSlotConfirm");
    ExpectText(*kim, "_groupCount", "1");
    EXPECT_FALSE(lee->Sees("_groupMainInput"));
}

// Kim's game, with a backend whose handlers the test sets.
class FriendsOfKim : public Lobby {
protected:
    std::atomic<int> friends = 0;
    std::atomic<grpc::StatusCode> inviteStatus = grpc::StatusCode::OK;
    std::atomic<bool> isUnresponsive = false;

    FriendsOfKim() {
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(0);
            // Friend 7 gets the tag "<size=900>7#0007". The name looks like markup for huge text,
            // which the list has to show as plain characters.
            for (int i = 0; i < friends; ++i)
                response.mutable_userstate()->mutable_userdata()->add_friendrunnertags(
                    Format("<size=900>{0}#{1:D4}", i, i));
            return grpc::Status::OK;
        });
        backend.On(Calls::Friend::ListOnlineStatuses, [](auto&, auto& request, auto& response) {
            // The response lacks the status of some friends.
            for (int i = 0; i < std::min(request.runnertags_size(), 50); ++i)
                response.add_statuses()->set_status(i % 2 ? Frontend::PING_OFFLINE : Frontend::PING_ONLINE);
            return grpc::Status::OK;
        });
        backend.On(Calls::Friend::ListFriendInvites, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Group::ListInvites, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        // Holds the call for as long as isUnresponsive is set. The test has to clear it again, or
        // the handler would never return.
        backend.On(Calls::Friend::FriendInvite, [this](auto&, auto&, auto&) {
            while (isUnresponsive) std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return grpc::Status(inviteStatus, "");
        });
        backend.On(Calls::Friend::SearchRunner, [](auto&, auto& request, auto& response) {
            // The delay lets the answer to a later search arrive before this one.
            if (request.query() == "slow") std::this_thread::sleep_for(std::chrono::milliseconds(300));
            response.add_runnertags(request.query() + "#1");
            return grpc::Status::OK;
        });
    }
    static void Search(const std::string& name) {
        Input(Item("_groupMainInput").Object()).Set(name);
        Click("_groupMainSearch");
    }
};

TEST_F(FriendsOfKim, CanBeManyWithUnusualNames) {
    friends = 300;
    Enter();
    RunUntil([] { return GroupRunnerManager::Instance().GetRunnerData().size() == 300; });
    Click("_btnFriends");
    RunFrames(30);
    // Only the first 50 friends get a status, and those with an even index are online, which makes
    // 25. The 250 without a status must not be counted.
    EXPECT_EQ(Reads("_groupCounts Normal"), "25");
    const auto rows = UIManager::Instance().GetUI<GroupRunnerUI>()->Object().GetAll<GroupRunnerMainSlotUI>();
    EXPECT_LT(rows.size(), 12u) << "only visible rows should exist";
    // The ten characters of the markup are still part of the text, so they haven't been
    // interpreted or removed.
    EXPECT_EQ(Reads("_groupSlotName").substr(0, 10), "<size=900>");
    const float width = Item("_groupSlotName").Size().x;
    EXPECT_LT(width, 600) << "markup in a name should be ignored";
}

TEST_F(FriendsOfKim, CantBeInvitedAgainWithinTenSeconds) {
    std::atomic<int> invitations = 0;
    backend.On(Calls::Group::CreateGroup, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    backend.On(Calls::Group::Invite, [&](auto&, auto&, auto&) {
        ++invitations;
        return grpc::Status::OK;
    });
    friends = 1;
    Enter();
    Click("_btnParty");
    RunUntil([] { return !!Item("_groupSlotInvite"); });
    // Waits until the loading popup has closed, so the call has been answered before the given
    // number of frames runs.
    const auto invite = [](int frames) {
        Click("_groupSlotInvite");
        RunUntil([] { return !UIManager::Instance().IsOpenedUI<CommonLoadingUI>(); });
        RunFrames(frames);
    };
    invite(30);
    EXPECT_EQ(invitations, 1);
    EXPECT_EQ(Reads("_groupSlotInvite"), "Sent");
    EXPECT_FALSE(Item("_groupAlert"));
    invite(5);
    // The second click must not reach the backend. It only brings up the alert.
    EXPECT_EQ(invitations, 1);
    // A little of the ten seconds has already passed, so nine whole seconds are left.
    EXPECT_TRUE(Reads("_groupAlert").ends_with(" again in 9s.")) << Reads("_groupAlert");
    // Long enough for the waiting time to end, after which the button has its first text again and
    // the alert is gone.
    RunFrames(600);
    EXPECT_EQ(Reads("_groupSlotInvite"), "Invite");
    EXPECT_FALSE(Item("_groupAlert"));
    invite(30);
    EXPECT_EQ(invitations, 2);
    invite(5);
    EXPECT_TRUE(Item("_groupAlert")) << "Kim should be told again how long to wait";
}

// The group stream first reports the members who joined first, here Lee.
TEST_F(FriendsOfKim, AreNotShownInKimsPlaceOfTheParty) {
    // Takes the place of the fixture's Sync handler, so it has to be set before Enter. The group
    // ID makes the client start out in a party.
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(0);
        response.mutable_userstate()->set_currentgroupid("12345");
        return grpc::Status::OK;
    });
    backend.On(Calls::Group::GroupStream, [](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        // Reads the client's first message and sends it back with Lee's name, so Lee is the only
        // member that Kim's client hears of.
        stream.Read(&message);
        message.set_uid("lee");
        message.set_runnertag("Lee#0002");
        stream.Write(message);
        // Keeps the stream open until the client ends it. Returning earlier would close it during
        // the test.
        while (stream.Read(&message)) {
        }
        return grpc::Status::OK;
    });
    Enter();
    // Panels without a player are inactive, so they have to be included for the indices to match
    // the places.
    const auto panels = UIManager::Instance().Object().GetAll<PlayerInfoUI>(Inactive::Include);
    RunUntil([&] { return panels[1]->Object().Active(); });
    // The first place is Kim's. Lee must appear in the second, although Lee was reported first.
    EXPECT_FALSE(panels[0]->Object().Active());
}

TEST_F(FriendsOfKim, CannotBeInvitedWhileThePartyIsFull) {
    friends = 1;
    backend.On(Calls::Group::CreateGroup, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    std::atomic<bool> hasLeft = false;
    backend.On(Calls::Group::GroupStream, [&hasLeft](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        stream.Read(&message);
        // These four members fill the party.
        for (const char* member : {"kim", "lee", "ann", "bo"}) {
            message.set_uid(member);
            stream.Write(message);
        }
        while (!hasLeft) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        // The message still has the last uid from the loop, so it is "bo" who leaves.
        message.set_type(Frontend::GROUP_NOTIFICATION_LEAVE);
        stream.Write(message);
        while (stream.Read(&message)) {
        }
        return grpc::Status::OK;
    });
    Enter();
    GroupSessionManager::Instance().CreateGroup();
    // Both windows offer invitations, so each has to show that the party is full.
    for (const char* window : {"_btnParty", "_btnFriends"}) {
        Click(window);
        RunUntil([] { return Item("_groupSlotInvite") && Reads("_groupSlotInvite") == "Party full"; });
        EXPECT_FALSE(Item("_groupSlotInvite").Interactable()) << window;
        UIManager::Instance().CloseAllUI();
    }
    Click("_btnParty");
    // Set while the window is open, so the button has to change without the window being opened
    // again.
    hasLeft = true;
    RunUntil([] { return Reads("_groupSlotInvite") == "Invite"; });
}

TEST_F(FriendsOfKim, AreNotAddedWhenARequestFails) {
    Enter();
    Click("_btnFriends");
    Search("lee");
    RunUntil([] { return !!Item("_groupSlotRequest"); });
    inviteStatus = grpc::StatusCode::NOT_FOUND;
    // The call first fails at once with NOT_FOUND, then gets no response at all. The player should
    // see the same message both times.
    for (const bool hasNoResponse : {false, true}) {
        isUnresponsive = hasNoResponse;
        Click("_groupSlotRequest");
        // The handler is still waiting, so these frames have to be enough for the client to give
        // up by itself.
        if (hasNoResponse) RunFrames(31 * 60);
        RunUntil([] { return !!Item("_messageTxt"); });
        // Lets the waiting handler return, so its late answer comes when the client has already
        // reported the failure.
        isUnresponsive = false;
        EXPECT_EQ(Reads("_messageTxt"), "The friend request couldn't be sent.");
        EXPECT_TRUE(Item("_groupSlotRequest")) << "Kim should be able to try again";
        EXPECT_FALSE(Item("_groupSlotSend"));
        RunFrames(70);  // the close button is disabled at first
        Click("_closeBtn");
        EXPECT_FALSE(Item("_messageTxt"));
    }
}

TEST_F(FriendsOfKim, AreListedByTheLastSearch) {
    Enter();
    Click("_btnFriends");
    Search("slow");
    RunFrames(2);
    Search("fast");
    RunUntil([] { return Item("_groupSlotName") && Reads("_groupSlotName") == "fast"; });
    // Waits longer than the 300 milliseconds of the slow search, and the frames below let the
    // client handle its answer. It must not replace the newer result.
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    RunFrames(10);
    EXPECT_EQ(Reads("_groupSlotName"), "fast");
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});  // as when the list of friends has been updated
    // An update of the friends must not replace the search results while a search is shown.
    EXPECT_EQ(Reads("_groupSlotName"), "fast");
    // An empty search leads back to the list of friends, which has nobody in it here.
    Search("");
    RunFrames(5);
    EXPECT_EQ(Reads("_groupEmpty"), "No friends yet. Search for someone by name!");
}

}  // namespace
}  // namespace Orvanta
