/*
 * Compares the encoding of protobuf messages with fixed bytes, in both directions. Each case names
 * a message type, its content in the text format and the expected bytes in hex. The content is
 * parsed and serialized to check the writing, and the bytes are parsed and compared with the same
 * content to check the reading. A second test covers fields that the definitions don't know. A
 * mismatch means that a field number, a field type or an enum value differs from what the case
 * expects.
 */
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include "definition/admob_handler.pb.h"
#include "definition/deck.pb.h"
#include "definition/emoji.pb.h"
#include "definition/friend.pb.h"
#include "definition/group.pb.h"
#include "definition/hero.pb.h"
#include "definition/internal_account.pb.h"
#include "definition/leaderboard.pb.h"
#include "definition/mail.pb.h"
#include "definition/map.pb.h"
#include "definition/matchmake.pb.h"
#include "definition/mission.pb.h"
#include "definition/orchestrator.pb.h"
#include "definition/profile.pb.h"
#include "definition/puzzle.pb.h"
#include "definition/rankings.pb.h"
#include "definition/reward.pb.h"
#include "definition/session.pb.h"
#include "definition/shop.pb.h"
#include "definition/sync.pb.h"
#include "definition/user_data.pb.h"

// These tests fix the encoding of messages, because other servers and clients depend on it.

namespace Orvanta {
namespace {

using google::protobuf::Message;

struct Case {
    // The default instance of the type, which lives as long as the program. Its New() creates an
    // empty message of the same type, so one loop can handle every type in the table.
    const Message& Type;
    // Names fields and enum values as the definitions do, so renaming one breaks the case even if
    // the encoding stays the same.
    const char* Text;
    // Each field starts with a key, which is the field number times 8 plus the wire type. In "22
    // 03 65 AC 02 3A 01 37", 22 is 4 * 8 + 2, so field 4 with a length, here 3 bytes. They hold 65
    // = 101 and AC 02 = 44 + 2 * 128 = 300, packed without keys of their own. 3A is field 7, with
    // one byte for the character 7.
    const char* Bytes;
};

std::string ToHex(const std::string& bytes) {
    std::string text;
    // Room for a space, two digits and the terminating zero.
    char digits[4];
    // The byte has to be unsigned. A negative char would be widened to an int with leading ones,
    // and FF would be printed as FFFFFFFF.
    for (const unsigned char byte : bytes) {
        std::snprintf(digits, sizeof digits, text.empty() ? "%02X" : " %02X", byte);
        text += digits;
    }
    return text;
}

std::string FromHex(const std::string& hex) {
    std::string bytes;
    // Steps over two digits and one space at a time, so "0A 00" is read at 0 and 3. The bytes in
    // the tables therefore need exactly one space between them. stoi throws if there is no digit
    // to read.
    for (size_t i = 0; i < hex.size(); i += 3) bytes += char(std::stoi(hex.substr(i, 2), nullptr, 16));
    return bytes;
}

// The type is given as a template argument and kept as a reference to its base class, so the table
// can mix types.
template <class T>
Case Of(const char* text, const char* bytes) {
    return {T::default_instance(), text, bytes};
}

TEST(Protocol, EncodesMessagesAsExpected) {
    using namespace commons;
    using namespace frontend;
    using namespace orchestrator;
    // Some cases cover values that are easy to change by accident. A negative int32 or int64 takes
    // ten bytes, because its sign is extended to 64 bits, while the uint32 4294967295 takes five.
    // From field 16 on a key takes two bytes, as in 88 01 = 8 + 128 = 17 * 8 + 0. A float is
    // stored with its lowest byte first, so 1.5 is 00 00 C0 3F. A message that is set but empty is
    // written as a key and the length 0. A map entry is a message with the key as field 1 and the
    // value as field 2.
    const Case cases[] = {
        // the account
        Of<SyncRequest>("lastUpdated {}", "0A 00"),
        Of<UserState>(
            "claimableTasks { key: 't1' value: -1 }", "2A 0F 0A 02 74 31 10 FF FF FF FF FF FF FF FF FF 01"),
        Of<UserState>("equippedDeckItemIds: [101, 300] selectedHeroId: '7'", "22 03 65 AC 02 3A 01 37"),
        Of<UserState>("equippeEmojiIds: 'e' currentGroupId: 'g' removeAds: true challengeHardSkipCount: 2",
            "E2 01 01 65 FA 01 01 67 E8 02 01 A8 04 02"),
        Of<commons::UserData>("mmr: 1.5 Ranked: true superCoin: 3", "35 00 00 C0 3F 78 01 88 01 03"),
        Of<HeroEntry>(
            "ownedSkinIds: ['701', '702'] selectedSkinId: '0'", "32 03 37 30 31 32 03 37 30 32 3A 01 30"),
        Of<BattlePass>("season_end_date { seconds: 1 } overflow_reward_count: 1", "3A 02 08 01 40 01"),
        Of<commons::Mail>(
            "type: Important read: true rewardIds: ['1', '2']", "20 01 38 01 4A 01 31 4A 01 32"),
        Of<Product>(
            "product_id: 'p1' buy_limit_count: -1", "0A 02 70 31 88 01 FF FF FF FF FF FF FF FF FF 01"),
        Of<Product>("price: 2 restock_duration {}", "31 00 00 00 00 00 00 00 40 92 01 00"),
        Of<UpdateNicknameRequest>("nickname: 'abc'", "0A 03 61 62 63"),
        Of<LookupUserResponse>("topMmr: 1 deckItems { deckItemId: 5 }", "1D 00 00 80 3F 2A 02 08 05"),

        // what a run measured
        Of<MissionRecord>("measureType: Count measureValue: 1 propertyKeys: [GameMode, Hero, Rank]"
                          "propertyValues: [1, 3, 2]",
            "10 01 18 01 22 03 05 01 02 2A 03 01 03 02"),
        Of<GamePlayData>("keys: MatchCount values { records { measureType: Count measureValue: 1 } }",
            "0A 01 0F 12 06 0A 04 10 01 18 01"),
        Of<DailyMission>("type: AcquireItemBox record {} rerollCostGold: 5", "18 0C 22 00 28 05"),

        // runners, items, rewards, mail
        Of<SelectHeroRequest>("heroId: '7' skinId: '702' skinOnly: true", "0A 01 37 12 03 37 30 32 18 01"),
        Of<UpdateEquippedDeckItemsRequest>("deckItemIds: [101, 205, 300]", "0A 05 65 CD 01 AC 02"),
        Of<DismantleDeckItemRequest>(
            "dismantlingDeckItems { deckItemId: 101 count: 3 }", "0A 04 08 65 10 03"),
        Of<SelectEmojisRequest>("emojiIds: [1, 2, 300]", "0A 04 01 02 AC 02"),
        Of<EquipProfileIconRequest>("profile_icon_id: 'a1'", "0A 02 61 31"),
        Of<ClaimRewardsRequest>("userId: 'u1' taskIds: ['t1', 't2']", "0A 02 75 31 12 02 74 31 12 02 74 32"),
        Of<ClaimRewardsResponse>("taskClaims { taskId: 't1' rewardClaims { contentId: '7' amount: 1"
                                 "    replacementContentId: '3' replacementAmount: 50 } } userState {}",
            "0A 10 0A 02 74 31 12 0A 0A 01 37 10 01 1A 01 33 20 32 12 00"),
        Of<RerollMissionRequest>("missionNumber: 6", "08 06"),
        Of<PurchaseResponse>("userState {} rewardClaims {}", "0A 00 12 00"),
        Of<GetLayoutResponse>(
            "layout { components { category: 'c' components { productId: 'p' priority: '9' } } }",
            "0A 0D 0A 0B 0A 01 63 12 06 0A 01 70 12 01 39"),
        Of<ChangeMailTypeRequest>("normalMailIds: 'm1'", "12 02 6D 31"),

        // maps
        Of<MapEntry>(
            "challengers: 1 myEntry { score: 1 superCoin: 2 } challenges: 3 timeLimit: 300 maxStars: 3",
            "28 01 52 07 25 00 00 80 3F 28 02 68 03 95 01 00 00 96 43 98 01 03"),
        Of<MapEntry>("challenges: 4294967295", "68 FF FF FF FF 0F"),
        Of<ChallengeRecord>("challenges: -1", "10 FF FF FF FF FF FF FF FF FF 01"),
        Of<ChallengeData>("score: 200 skippedMapCount: 1", "38 C8 01 40 01"),
        Of<PostSingleModeRecordRequest>(
            "docId: 'd' score: -1 matchType: 'Stage'", "0A 01 64 15 00 00 80 BF 22 05 53 74 61 67 65"),
        Of<GetStagesResponse>("stages { key: 'a' value { docId: 'a' } }", "0A 08 0A 01 61 12 03 4A 01 61"),
        Of<SearchMapRequest>("criteria: CREATOR_TAG value: 'x'", "08 03 12 01 78"),
        Of<ListMyMapsRequest>(
            "difficulty: 'E' tags: 't' state: 's' limit: 100", "12 01 45 1A 01 74 22 01 73 38 64"),
        Of<ListCommunityMapsRequest>("difficulty: 'E' tags: 't' limit: 100", "1A 01 45 22 01 74 38 64"),
        Of<UserMapActionResponse>("userState {}", "12 00"),
        Of<PuzzleRespawnRequest>("matchType: 'S' firstSpawn: true", "0A 01 53 10 01"),
        Of<GetRankingsResponse>("entry {} rank: 4", "0A 00 10 04"),

        // other players
        Of<SessionRequest>("type: PING_IN_GAME deviceId: 'd'", "08 03 32 01 64"),
        Of<SessionResponse>("type: SERVER_NOTIFICATION_LOG_OUT message: 'm'", "08 08 2A 01 6D"),
        Of<OnlineStatus>(
            "runnerTag: 'a#1' status: PING_IN_GROUP roomId: 'r'", "0A 03 61 23 31 10 02 1A 01 72"),
        Of<RespondFriendInviteRequest>("runnerTag: 'a#1' accept: true", "0A 03 61 23 31 10 01"),
        Of<GroupStreamObject>(
            "type: GROUP_NOTIFICATION_MAP_CHANGE uid: 'u' mapId: 'c-m'", "10 0B 1A 01 75 52 03 63 2D 6D"),
        Of<GroupStreamObject>("playerNumer: 2 memberStatus: GROUP_MEMBER_STATUS_PLAYING", "48 02 58 01"),
        Of<MatchmakeRequest>("participants { uid: 'u:d' heroId: '7' }", "12 08 0A 03 75 3A 64 12 01 37"),
        Of<TimeAttackRequest>("mode: TIMEATTACK heroId: '7'", "08 01 2A 01 37"),
        Of<MatchmakeResponse>("latencyCheck: true", "30 01"),
        Of<GetMmrLeaderboardResponse>(
            "myRank: 4294967296 leaderboard { ranked: true }", "08 80 80 80 80 10 12 02 30 01"),

        // servers among themselves
        Of<StandbyResponse>("lifecycle: RESERVED players {} matchMode: DAILY_PUZZLE", "38 03 42 00 50 03"),
        Of<ReportMatchResultRequest>(
            "mmrDryRun: true uidsToReward: 'u' orderedParticipants { dnf: true } matchType: 'm'",
            "38 01 42 01 75 4A 02 18 01 5A 01 6D"),
        Of<ProcessMatchResultRequest>(
            "matchStartTimestamp {} orderedParticipants { dnf: true } matchType: 'm'",
            "22 00 32 02 18 01 42 01 6D"),
        Of<PayoutMatchResultRequest>("participant {} rank: 1", "0A 00 10 01"),
        Of<SendMailRequest>("sendNow: true allUsers: true", "10 01 18 01"),
        Of<AdRewardPayoutRequest>("callback_url: 'c'", "0A 01 63"),
    };
    for (const Case& c : cases) {
        // Adds the type and text of the case to each failure message, since the lines below are
        // the same for all cases.
        SCOPED_TRACE(c.Type.GetTypeName() + " { " + c.Text + " }");
        const std::unique_ptr<Message> expected(c.Type.New()), parsed(c.Type.New());
        // A misspelled name in the text stops the test here, because the checks below would
        // compare a message that is only partly filled.
        ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(c.Text, expected.get()));
        // Fields are written in the order of their numbers, so the order in the text doesn't
        // matter. A map with several entries has no fixed order, which is why the maps in the
        // table have one.
        EXPECT_EQ(ToHex(expected->SerializeAsString()), c.Bytes);
        // Parses the bytes from the table rather than the ones just written, so reading is checked
        // even if writing has changed.
        ASSERT_TRUE(parsed->ParseFromString(FromHex(c.Bytes)));
        // Parsing alone proves little: a field with an unexpected number is accepted as an unknown
        // one. The comparison then finds the difference.
        EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*parsed, *expected))
            << parsed->DebugString();
    }
}

// A newer server may use these field numbers. Unknown fields are kept, and written after the known ones.
TEST(Protocol, KeepsUnknownFields) {
    // In the first case 30 05 is field 6 with the value 5, which UserState doesn't know, and 3A 01
    // 37 is its selectedHeroId. In the second, 48 07 is the unknown field 9, and 50 01 is
    // matchMode. The unknown field has the lower number and comes first in the input, so its place
    // at the end of the output shows that it isn't sorted in.
    const struct {
        const Message& Type;
        const char *In, *Out;
    } cases[] = {
        {commons::UserState::default_instance(), "30 05 3A 01 37", "3A 01 37 30 05"},
        {orchestrator::StandbyResponse::default_instance(), "48 07 50 01", "50 01 48 07"},
    };
    for (const auto& c : cases) {
        const std::unique_ptr<Message> message(c.Type.New());
        ASSERT_TRUE(message->ParseFromString(FromHex(c.In)));
        // A message that dropped the field would still parse, but its output would lack the two
        // bytes.
        EXPECT_EQ(ToHex(message->SerializeAsString()), c.Out);
    }
}

}  // namespace
}  // namespace Orvanta
