/*
 * Checks what the members of a party may see and do, and when they lose their place in it. The
 * handlers of the backend run inside the test, on one store that all players share. A message goes
 * in through Send, and what the backend sends to others is taken from their queues in OpenStreams.
 * Every player has a clock of their own, and moving it has no effect until that player sends
 * something, so the tests advance Now and then call Ping.
 */
#include "TestAccount.h"
#include "calls/Group.h"
#include "calls/Map.h"
#include "calls/MapFiles.h"
#include "calls/Session.h"
#include "rules/people/PartyEvents.h"
#include "rules/people/Presence.h"
#include "server/StreamHandler.h"
#include "store/BackendFolder.h"
#include "store/OpenStreams.h"

namespace Orvanta::Backend {
namespace {

// Kim hosts a party that Lee has joined. Ann isn't in it.
class Parties : public AccountTest {
protected:
    TestAccount lee{store, "lee"}, ann{store, "ann"};
    std::string device;  // from which the players send their messages

    // Ann gets a stream as well, so that tests can check that nothing of the party arrives there.
    // The stream ids are the plain player ids, which is what Send uses while the device is empty.
    Parties() {
        Frontend::CreateGroupRequest party;
        party.set_roomid("12345");
        kim.Call(Calls::Group::CreateGroup, party);
        Join(lee);
        for (const char* player : {"kim", "lee", "ann"})
            OpenStreams::OfBackend->Open(player, Calls::Group::GroupStream.Path, player);
    }
    static void Join(TestAccount& player) {
        Frontend::JoinGroupRequest request;
        request.set_roomcode("12345");
        player.Call(Calls::Group::JoinGroup, request);
    }
    template <class Request, class Response>
    void Send(TestAccount& player, StreamCall<Request, Response> call, const Request& message) {
        // The party is read from the store each time, because a call of another player, such as a
        // kick, may have changed it without touching this player's state.
        player.State.set_currentgroupid(
            store.Run("SELECT party FROM member WHERE owner = ?", player.State.userdata().userid()).Text(0));
        Account account{.State = player.State,
            .Now = player.Now,
            .Store = store,
            .StreamId = player.State.userdata().userid() + device,
            .Device = device};
        StreamHandler::Find(call.Path)->Receive(account, message.SerializeAsString());
    }
    void Send(TestAccount& player, Frontend::GroupNotificationType type, const std::string& map = "",
        const std::string& port = "") {
        Frontend::GroupStreamObject message;
        message.set_groupid("12345");
        message.set_type(type);
        message.set_uid("kim");  // the backend must replace this by the real sender
        message.set_mapid(map);
        message.set_roomcode(port);
        Send(player, Calls::Group::GroupStream, message);
    }
    void Ping(TestAccount& player) {
        Frontend::SessionRequest ping;
        ping.set_type(Frontend::PING_ONLINE);
        ping.set_deviceid(device);
        Send(player, Calls::Session::SessionStream, ping);
    }
    // Removes the messages that are queued for the player, and returns the last one.
    static Frontend::GroupStreamObject PopLastMessage(const std::string& player) {
        // If nothing is queued, the result is an empty message, so the tests compare a field with
        // "" to show that nothing arrived. Parsing clears the message first, so no fields of
        // earlier ones remain.
        Frontend::GroupStreamObject message;
        for (const std::string& text : OpenStreams::OfBackend->PopMessages(player))
            message.ParseFromString(text);
        return message;
    }
    // Returns the ids of the members in the order in which they joined.
    std::string Members() {
        std::string all;
        for (auto row = store.Run("SELECT owner FROM member WHERE party = '12345' ORDER BY number"); row;
             row.Next())
            all += row.Text(0) + " ";
        return all;
    }
};

// Members can load an unpublished map and its file only while the host is in the party and has selected the
// map.
TEST_F(Parties, CanLoadTheUnpublishedMapThatTheirHostHasSelected) {
    *BackendFolder = FreshFolder();
    Frontend::SaveMapRequest map;
    map.set_mapname("Attic");
    map.set_mapmode("Goal");
    Frontend::MapFileRequest file;
    file.set_path("uploads/kim/Attic.lm");
    file.set_content("a map");
    // Runs at the start of every case, since one of them deletes the map.
    const auto saveMap = [&] {
        kim.Call(Calls::MapFiles::Upload, file);
        kim.Call(Calls::Map::SaveMap, map);
    };
    Frontend::GetMapRequest wanted;
    wanted.set_creatorid("kim");
    wanted.set_mapname("Attic");
    // The file, its checksum and the map entry must be open to the same players. The first two
    // calls are refused without access, while GetMap succeeds and returns no map.
    const auto canLoadMap = [&](TestAccount& player) {
        const bool hasFile = player.TryCall(Calls::MapFiles::Download, file);
        EXPECT_EQ(hasFile, player.TryCall(Calls::MapFiles::GetChecksum, file));
        EXPECT_EQ(hasFile, player.Call(Calls::Map::GetMap, wanted).has_map());
        return hasFile;
    };
    const auto selectMap = [&](const char* id) { Send(kim, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, id); };
    Frontend::DeleteMapRequest deletion;
    deletion.set_mapname("Attic");
    // The order matters: Kim can select a map for the party only as its host, so leaving it comes
    // last.
    const struct {
        const char* What;
        std::function<void()> EndAccess;
    } cases[] = {
        {"the host selects another map", [&] { selectMap("Orvanta-Harbour"); }},
        {"the host deletes the map", [&] { kim.Call(Calls::Map::DeleteMap, deletion); }},
        {"the host leaves the party", [&] { kim.Call(Calls::Group::LeaveGroup); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        saveMap();
        EXPECT_FALSE(canLoadMap(lee)) << "members must not see a map that the host hasn't selected";
        selectMap("kim-Attic");
        EXPECT_TRUE(canLoadMap(lee));
        EXPECT_FALSE(canLoadMap(ann)) << "players outside of the party must not see the map";
        c.EndAccess();
        EXPECT_FALSE(canLoadMap(lee));
        // The party must forget the map as well. Otherwise the members would have access again as
        // soon as the host saved a map of the same name, which the next case does first.
        EXPECT_NE(store.Run("SELECT map FROM party WHERE id = '12345'").Text(0), "kim-Attic");
    }
    EXPECT_TRUE(canLoadMap(kim));
    Frontend::SubmitMapRequest submission;
    submission.set_mapname("Attic");
    kim.Call(Calls::Map::SubmitMap, submission);
    // Submitting the map publishes it, so even a player outside of the party can load it now.
    EXPECT_TRUE(canLoadMap(ann));
}

TEST_F(Parties, AreControlledByTheirHostOnly) {
    Frontend::KickRequest kick;
    kick.set_runnertag("kim#0001");
    EXPECT_FALSE(lee.TryCall(Calls::Group::Kick, kick));
    EXPECT_FALSE(ann.TryCall(Calls::Group::Kick, kick));
    kick.set_runnertag("ann#0001");
    EXPECT_FALSE(kim.TryCall(Calls::Group::Kick, kick))
        << "a host must not be able to remove players of no party";

    // The cases build on each other: SelectedMap is what the party has selected after the message.
    // A refused choice leaves the previous one in place, so Harbour stays until Kim, the host,
    // clears it with an empty id.
    const struct {
        TestAccount& Sender;
        const char *Map, *SelectedMap;
    } cases[] = {
        {lee, "Orvanta-Harbour", ""},
        {kim, "Orvanta-Harbour", "Orvanta-Harbour"},
        {kim, "../../etc-passwd", "Orvanta-Harbour"},
        {lee, "", "Orvanta-Harbour"},
        {kim, "", ""},
    };
    for (const auto& c : cases) {
        Send(c.Sender, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, c.Map);
        EXPECT_EQ(PopLastMessage("lee").mapid(), c.SelectedMap) << c.Map;
    }
    Send(lee, Frontend::GROUP_NOTIFICATION_PLAYING, "", "7000");
    // Send always claims that the message is from Kim, so "lee" can only come from the backend.
    EXPECT_EQ(PopLastMessage("kim").uid(), "lee");
    EXPECT_EQ(PopLastMessage("ann").uid(), "");
    // Only 7000 is a valid port: 0 and 70000 are out of range, and the last one names a host. The
    // backend adds the host itself.
    for (const char* port : {"7000", "0", "70000", "example.com:1"}) {
        Send(kim, Frontend::GROUP_NOTIFICATION_PLAYING, "", port);
        EXPECT_EQ(PopLastMessage("lee").roomcode(), port == std::string("7000") ? "127.0.0.1:7000" : "")
            << port;
        // The queue was emptied just before, so any message found now would come from this second
        // start. It must be ignored after an invalid port too, until Kim reports the end of the
        // race.
        Send(kim, Frontend::GROUP_NOTIFICATION_PLAYING, "", "7001");
        EXPECT_EQ(PopLastMessage("lee").uid(), "") << "the host must not be able to start a second race";
        Send(kim, Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING);
    }
}

TEST_F(Parties, RemoveMembersWhoseGameHasQuit) {
    Join(ann);
    OpenStreams::OfBackend->Close("kim");  // Ann's stream is still open
    Ping(lee);
    EXPECT_EQ(Members(), "kim lee ann ") << "members must stay for a while after a lost connection";
    lee.Now += 15s;
    Ping(lee);
    EXPECT_EQ(Members(), "kim lee ann ");
    // 30 seconds have passed since the ping that first noticed the lost connection. The limit lies
    // above 15 seconds and not above 30. Lee, who joined before Ann, becomes the host.
    lee.Now += 15s;
    Ping(lee);
    EXPECT_EQ(Members(), "lee ann ");
    EXPECT_EQ(PopLastMessage("ann").hostuid(), "lee");
    OpenStreams::OfBackend->Open("ann's other stream", Calls::Session::SessionStream.Path, "ann");
    // The two pings are 30 seconds apart. Ann still has open streams but sends no ping, and that
    // alone must cost her the place.
    for (int i = 0; i < 2; ++i) {
        Ping(lee);
        lee.Now += 30s;
    }
    EXPECT_EQ(Members(), "lee ") << "members whose game doesn't ping must be removed";
}

// Kim kicks Lee, whose game has quit. When Lee joins again, the old disconnection must no longer count.
TEST_F(Parties, GiveMembersWhoJoinAgainTheFullTimeToReconnect) {
    OpenStreams::OfBackend->Close("lee");
    Ping(kim);
    Frontend::KickRequest kick;
    kick.set_runnertag("lee#0001");
    kim.Call(Calls::Group::Kick, kick);
    EXPECT_EQ(Members(), "kim ");
    Join(lee);
    // This is long enough to remove Lee if the time still counted from the first disconnection. As
    // Lee has joined anew, the ping below only starts the count again.
    kim.Now += 60s;
    Ping(kim);
    EXPECT_EQ(Members(), "kim lee ");
}

// Both players have the game open on two devices. Each must race on the device that they used last.
TEST_F(Parties, CallEachPlayerToARaceOnOneDevice) {
    const auto isCalledToRace = [](const std::string& streamId) {
        bool isCalledToRace = false;
        // This empties the queue, so a second question about the same stream would get false.
        for (const std::string& text : OpenStreams::OfBackend->PopMessages(streamId)) {
            Frontend::GroupStreamObject message;
            message.ParseFromString(text);
            isCalledToRace |=
                message.type() == Frontend::GROUP_NOTIFICATION_PLAYING && message.uid() == "kim";
        }
        return isCalledToRace;
    };
    // The space at the start of a name makes ids like "kim at the desk" when it is appended to the
    // player's id. The sofa comes second, so it is the last used device of both players.
    for (const char* name : {" at the desk", " on the sofa"}) {
        device = name;
        for (TestAccount* player : {&kim, &lee}) {
            const std::string id = player->State.userdata().userid();
            OpenStreams::OfBackend->Open(id + name, Calls::Group::GroupStream.Path, id, name);
            Ping(*player);
        }
    }
    Commons::UserState state = lee.State;
    Account atDesk{state, lee.Now, store};
    atDesk.Device = " at the desk";
    // Moves only Lee back to the desk. Kim stays on the sofa, from which the next message is sent.
    SetActiveDevice(atDesk);
    Send(kim, Frontend::GROUP_NOTIFICATION_PLAYING, "", "7000");
    EXPECT_TRUE(isCalledToRace("kim on the sofa"));
    EXPECT_FALSE(isCalledToRace("kim at the desk"));
    EXPECT_TRUE(isCalledToRace("lee at the desk"));
    EXPECT_FALSE(isCalledToRace("lee on the sofa"));

    device = " at the desk";
    Send(kim, Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING);
    EXPECT_TRUE(IsPlaying("kim")) << "a device that doesn't race must not end the race of another one";
    device = " on the sofa";
    // Ends the presence of the device that races. Lee's pings then let the backend notice how long
    // it has been gone: the race ends within 25 seconds, but Kim remains a member.
    EndPresence({.State = kim.State, .Now = kim.Now, .Store = store, .StreamId = "kim on the sofa"});
    Ping(lee);
    EXPECT_TRUE(IsPlaying("kim")) << "a lost connection must not end the race at once";
    lee.Now += 25s;
    Ping(lee);
    EXPECT_FALSE(IsPlaying("kim")) << "a lost connection must end the race after a while";
    EXPECT_EQ(Members(), "kim lee ");
}

}  // namespace
}  // namespace Orvanta::Backend
