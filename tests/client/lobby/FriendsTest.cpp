#include <atomic>

#include "BackendServer.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "lobby/LobbyFixture.h"
#include "lobby/friends/GroupRunnerUI.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/party/PlayerInfoUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "screens/items/KeyFocus.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

const UserData& Self() {
    return UserDataManager::Instance().UserData;
}

void GetsAName(TestClient& player, const std::string& name) {
    ASSERT_TRUE(player.WaitsFor("_playerName"));
    player.Type(name + "\n");
    ASSERT_TRUE(player.RunUntil([&] { return Self().Nickname == name; }, 10));
    ASSERT_TRUE(player.GoesToTheLobby());
}

// Kim and Lee play on two devices with the same backend.
class Friends : public testing::Test {
protected:
    const BackendServer backend{{.Folder = FreshFolder()}};
    std::unique_ptr<TestClient> kim = Start(), lee = Start();

    std::unique_ptr<TestClient> Start() const {
        return std::make_unique<TestClient>(
            backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    }
    template <class Condition>
    bool Until(const Condition& isSo) {
        for (int frame = 0; frame < 1200 && !isSo(); ++frame)
            for (const auto& each : {kim.get(), lee.get()})
                if (each) each->RunFrames(1);
        return isSo();
    }
    void Sees(TestClient& player, const std::string& item) {
        ASSERT_TRUE(Until([&] { return player.Sees(item); })) << item;
        player.RunFrames(2);
    }
    void Reads(TestClient& player, const std::string& item, const std::string& text) {
        Until([&] { return player.Reads(item) == text; });
        EXPECT_EQ(player.Reads(item), text);
    }
    static std::string PartyOf(TestClient& player) {
        return player.On([] { return Self().CurrentGroupId; });
    }
    void TearDown() override { lee.reset(); }
};

TEST_F(Friends, FindEachOtherAndMeetInAParty) {
    GetsAName(*kim, "Kim");
    GetsAName(*lee, "Lee");
    kim->Touch("_btnFriends");
    Sees(*kim, "_groupMainInput");
    kim->Touch("_groupMainInput");
    kim->Type("la\n");
    Reads(*kim, "_groupEmpty", "Nobody has this name. Check the spelling.");
    kim->Type("le\n");  // the text field still has the focus
    Sees(*kim, "_groupSlotRequest");
    EXPECT_EQ(kim->Reads("_groupSlotName"), "Lee");
    EXPECT_EQ(kim->On([] { return Focus().Focused()->objectName(); }), "_groupSlotRequest")
        << "the button of the first result should have the focus";
    kim->Touch("_groupSlotRequest");
    Sees(*kim, "_groupSlotSend");

    Sees(*lee, "_groupConfirm");
    EXPECT_TRUE(lee->Reads("_groupRunner").starts_with("Kim#"));
    Reads(*lee, "_groupAlarm", "1");
    lee->Touch("_groupConfirm");
    Reads(*kim, "_groupSlotStatus", "ONLINE");
    Reads(*lee, "_groupAlarm", "0");
    Reads(*lee, "_groupCount", "1");

    kim->Touch("_groupSlotInvite");
    Sees(*lee, "_groupConfirm");
    lee->Touch("_btnFriends");
    Sees(*lee, "_groupMainInput");
    lee->RunFrames(60);
    lee->Touch("_groupToggles Invite");  // the invitation's popup doesn't cover this tab
    Sees(*lee, "_groupSlotConfirm");
    lee->Touch("_groupConfirm");
    Reads(*kim, "_groupSlotStatus", "THIS PARTY");
    EXPECT_FALSE(lee->Sees("_groupMainInput")) << "the friends window should have closed";
    EXPECT_EQ(PartyOf(*lee), PartyOf(*kim));

    lee->RunFrames(60);
    lee->Touch("_btnParty");
    Sees(*lee, "_groupPartyLeave");
    lee->Touch("_groupPartyLeave");
    Reads(*kim, "_groupSlotStatus", "ONLINE");
    EXPECT_EQ(PartyOf(*lee), "");
    lee.reset();
    Reads(*kim, "_groupSlotStatus", "OFFLINE");

    kim->Touch("_groupSlotRemove");
    Sees(*kim, "_btnConfirm");
    EXPECT_EQ(kim->Reads("_messageTxt"), "Remove this friend? \"Lee\"");
    kim->Touch("_btnConfirm");
    EXPECT_TRUE(Until([&] { return kim->On([] { return Self().FriendRunnerTags.empty(); }); }));
    kim->RunFrames(60);
    kim->Touch("_groupMainInput");
    kim->Type("le\n");
    Sees(*kim, "_groupSlotRequest");  // Kim can send a new request
}

// After a wrong code, the text field has the focus again.
TEST_F(Friends, CanCorrectAWrongPartyCode) {
    GetsAName(*lee, "Lee");
    lee->Touch("_btnJoin");
    Sees(*lee, "_roomCode");
    lee->Type("99999\n");
    Sees(*lee, "_closeBtn");
    lee->RunFrames(60);
    lee->Touch("_closeBtn");
    lee->RunFrames(60);
    lee->Type("12345");
    EXPECT_EQ(lee->Reads("_roomCode"), "12345");
}

// The request stays in the friends window until the player is back in the lobby.
TEST_F(Friends, ArentDisturbedWhileTheyRace) {
    GetsAName(*kim, "Kim");
    GetsAName(*lee, "Lee");
    lee->On([] { GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME); });
    const std::string tag = lee->On([] { return Self().RunnerTag; });
    kim->On([&] { RunnerActions::RequestFriend(tag); });
    for (int frame = 0; frame < 200; ++frame) {
        kim->RunFrames(1);
        lee->RunFrames(1);
    }
    EXPECT_FALSE(lee->Sees("_groupConfirm"));
    lee->On([] { GameSceneManager::SetCurrentSceneType(SceneType::LOBBY); });
    lee->Touch("_btnFriends");
    Reads(*lee, "_groupAlarm", "1");
    lee->Touch("_groupToggles Request");
    Sees(*lee, "_groupSlotConfirm");
    EXPECT_EQ(lee->Reads("_groupSlotName"), "Kim");
    lee->Touch("_groupSlotConfirm");
    Reads(*kim, "_groupCount", "1");
    EXPECT_FALSE(lee->Sees("_groupMainInput"));
}

// Kim's game with a scripted backend.
class FriendsOfKim : public Lobby {
protected:
    std::atomic<int> friends = 0;
    std::atomic<grpc::StatusCode> end = grpc::StatusCode::OK;
    std::atomic<bool> isSilent = false;

    FriendsOfKim() {
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& answer) {
            *answer.mutable_userstate() = Kim(0);
            for (int i = 0; i < friends; ++i)
                answer.mutable_userstate()->mutable_userdata()->add_friendrunnertags(
                    Format("<size=900>{0}#{1:D4}", i, i));
            return grpc::Status::OK;
        });
        backend.On(Calls::Friend::ListOnlineStatuses, [](auto&, auto& request, auto& answer) {
            // The response lacks the status of some friends.
            for (int i = 0; i < std::min(request.runnertags_size(), 50); ++i)
                answer.add_statuses()->set_status(i % 2 ? Frontend::PING_OFFLINE : Frontend::PING_ONLINE);
            return grpc::Status::OK;
        });
        backend.On(Calls::Friend::ListFriendInvites, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Group::ListInvites, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Friend::FriendInvite, [this](auto&, auto&, auto&) {
            while (isSilent) std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return grpc::Status(end, "");
        });
        backend.On(Calls::Friend::SearchRunner, [](auto&, auto& request, auto& answer) {
            if (request.query() == "slow") std::this_thread::sleep_for(std::chrono::milliseconds(300));
            answer.add_runnertags(request.query() + "#1");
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
    Frames(30);
    EXPECT_EQ(Reads("_groupCounts Normal"), "25");
    const auto rows = UIManager::Instance().GetUI<GroupRunnerUI>()->Object().GetAll<GroupRunnerMainSlotUI>();
    EXPECT_LT(rows.size(), 12u) << "only visible rows should exist";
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
    const auto invite = [](int frames) {
        Click("_groupSlotInvite");
        RunUntil([] { return !UIManager::Instance().IsOpenedUI<CommonLoadingUI>(); });
        Frames(frames);
    };
    invite(30);
    EXPECT_EQ(invitations, 1);
    EXPECT_EQ(Reads("_groupSlotInvite"), "Sent");
    EXPECT_FALSE(Item("_groupAlert"));
    invite(5);
    EXPECT_EQ(invitations, 1);
    EXPECT_TRUE(Reads("_groupAlert").ends_with(" again in 9s.")) << Reads("_groupAlert");
    Frames(600);
    EXPECT_EQ(Reads("_groupSlotInvite"), "Invite");
    EXPECT_FALSE(Item("_groupAlert"));
    invite(5);
    EXPECT_EQ(invitations, 2);
}

// The group stream first reports the members who joined first, here Lee.
TEST_F(FriendsOfKim, AreNotShownInKimsPlaceOfTheParty) {
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(0);
        answer.mutable_userstate()->set_currentgroupid("12345");
        return grpc::Status::OK;
    });
    backend.On(Calls::Group::GroupStream, [](auto&, auto& stream) {
        Frontend::GroupStreamObject news;
        stream.Read(&news);
        news.set_uid("lee");
        news.set_runnertag("Lee#0002");
        stream.Write(news);
        while (stream.Read(&news)) {
        }
        return grpc::Status::OK;
    });
    Enter();
    const auto panels = UIManager::Instance().Object().GetAll<PlayerInfoUI>(Inactive::Include);
    RunUntil([&] { return panels[1]->Object().Active(); });
    EXPECT_FALSE(panels[0]->Object().Active());
}

TEST_F(FriendsOfKim, CannotBeInvitedWhileThePartyIsFull) {
    friends = 1;
    backend.On(Calls::Group::CreateGroup, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    std::atomic<bool> hasLeft = false;
    backend.On(Calls::Group::GroupStream, [&hasLeft](auto&, auto& stream) {
        Frontend::GroupStreamObject news;
        stream.Read(&news);
        for (const char* member : {"kim", "lee", "ann", "bo"}) {
            news.set_uid(member);
            stream.Write(news);
        }
        while (!hasLeft) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        news.set_type(Frontend::GROUP_NOTIFICATION_LEAVE);
        stream.Write(news);
        while (stream.Read(&news)) {
        }
        return grpc::Status::OK;
    });
    Enter();
    GroupSessionManager::Instance().CreateGroup();
    for (const char* window : {"_btnParty", "_btnFriends"}) {
        Click(window);
        RunUntil([] { return Item("_groupSlotInvite") && Reads("_groupSlotInvite") == "Party full"; });
        EXPECT_FALSE(Item("_groupSlotInvite").Interactable()) << window;
        UIManager::Instance().CloseAllUI();
    }
    Click("_btnParty");
    hasLeft = true;
    RunUntil([] { return Reads("_groupSlotInvite") == "Invite"; });
}

TEST_F(FriendsOfKim, AreNotAddedWhenARequestFails) {
    Enter();
    Click("_btnFriends");
    Search("lee");
    RunUntil([] { return !!Item("_groupSlotRequest"); });
    end = grpc::StatusCode::NOT_FOUND;
    for (const bool comesNever : {false, true}) {
        isSilent = comesNever;
        Click("_groupSlotRequest");
        if (comesNever) Frames(31 * 60);
        RunUntil([] { return !!Item("_messageTxt"); });
        isSilent = false;
        EXPECT_EQ(Reads("_messageTxt"), "The friend request couldn't be sent.");
        EXPECT_TRUE(Item("_groupSlotRequest")) << "Kim can try again";
        EXPECT_FALSE(Item("_groupSlotSend"));
        Frames(70);  // the close button is disabled at first
        Click("_closeBtn");
        EXPECT_FALSE(Item("_messageTxt"));
    }
}

TEST_F(FriendsOfKim, ListShowsTheResultOfTheLastSearch) {
    Enter();
    Click("_btnFriends");
    Search("slow");
    Frames(2);
    Search("fast");
    RunUntil([] { return Item("_groupSlotName") && Reads("_groupSlotName") == "fast"; });
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    Frames(10);
    EXPECT_EQ(Reads("_groupSlotName"), "fast");
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});  // as when the list of friends has been updated
    EXPECT_EQ(Reads("_groupSlotName"), "fast");
    Search("");
    Frames(5);
    EXPECT_EQ(Reads("_groupEmpty"), "No friends yet. Search for someone by name!");
}

}  // namespace
}  // namespace Orvanta
