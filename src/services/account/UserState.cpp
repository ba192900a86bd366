/*
 * Converts the backend's protobuf messages to the structures that the game works with, and
 * converts times and play data back. GetUserData is the entry point for an account: it rejects a
 * message without a user id, then passes one new UserData through the Read functions, which fill
 * separate groups of fields. Absent parts of a message read as empty or zero, so the code handles
 * them explicitly where that would be misleading, as for times, the room and the end of the
 * season. A malformed hero or skin id aborts the whole conversion, whereas an unknown item is
 * skipped. Lists that belong together by index are read up to the end of the shorter one.
 */
#include "account/UserState.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/items/ItemData.h"
#include "foundations/Lists.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

// The exception isn't caught in the conversion, so it leaves GetUserData, and the caller gets no
// partly filled account.
int ParseId(const std::string& text) {
    const std::optional<int32_t> id = ParseNumber<int32_t>(text);
    if (!id) throw std::runtime_error(Format("the account has the invalid hero or skin id '{0}'", text));
    return *id;
}

UserData::HeroData HeroOf(const commons::HeroEntry& entry) {
    return {
        .HeroId = ParseId(entry.heroid()),
        .Level = entry.level(),
        .MasteryLevel = entry.masterylevel(),
        .MasteryExp = float(entry.masteryexp()),
        .OwnedSkinIds = ToList(entry.ownedskinids() | std::views::transform(ParseId)),
        .SelectedSkinId = ParseId(entry.selectedskinid()),
        .CardCount = entry.cardcount(),
    };
}

// Returns the items that the player owns. Skips items that this version of the game doesn't know, because the
// backend may be newer.
std::vector<DeckItem> OwnedItemsOf(const commons::UserState& state) {
    std::vector<DeckItem> items;
    for (const commons::DeckItemEntry& entry : state.owneddeckitems()) {
        // The message has just the id, count and level of an item. Its rarity, type and unlock
        // level come from the game's own table, so without a table entry there is nothing to build
        // the DeckItem from.
        const ItemData* item = DataManager::Items.Find(entry.deckitemid());
        if (!item) continue;
        items.push_back({
            .ItemId = item->ID,
            .RarityType = item->RarityType,
            .ItemType = item->ItemType,
            .UnlockLevel = item->UnlockAccountLevel,
            .Equipped = std::ranges::count(state.equippeddeckitemids(), item->ID) > 0,
            .Count = entry.count(),
            .Level = entry.level(),
        });
    }
    return items;
}

// The enums are converted by number, so MissionType and MissionMeasureType must keep the same
// numbers as the enums in the message. A number without a constant isn't rejected here.
DailyMission MissionOf(const commons::DailyMission& mission) {
    return {
        .TaskId = mission.taskid(),
        .Expiration = TimeOf(mission.expiration()),
        .Type = MissionType(mission.type()),
        .MeasureValue = mission.record().measurevalue(),
        .MeasureType = MissionMeasureType(mission.record().measuretype()),
    };
}

using Missions = std::array<DailyMission, 5>;
// Converts the missions. If the backend has sent too few, the last elements of the array stay empty.
Missions MissionsOf(
    const google::protobuf::RepeatedPtrField<commons::DailyMission>& entries, const char* kindForLog) {
    Missions missions;
    // Too few missions are logged and not thrown, so the rest of the account can still be loaded.
    if (entries.size() < int(missions.size()))
        ConsoleLog(LogLevel::Error, Format("Error in parsing {0} Missions from UserState.", kindForLog));
    // With 3 entries, the elements 3 and 4 keep their empty TaskId, which means that there is no
    // mission. With 7 entries, the last two are ignored.
    for (int i = 0; i < std::min(entries.size(), int(missions.size())); ++i)
        missions[size_t(i)] = MissionOf(entries[i]);
    return missions;
}

MissionRecord RecordOf(const commons::MissionRecord& entry) {
    MissionRecord record{
        .MeasureType = MissionMeasureType(entry.measuretype()), .MeasureValue = entry.measurevalue()};
    // Key i belongs to value i. With 3 keys and 2 values, the third key is dropped. If a key
    // occurs twice, the later value replaces the earlier one.
    for (int i = 0; i < std::min(entry.propertykeys_size(), entry.propertyvalues_size()); ++i)
        record.Properties[MissionPropertyType(entry.propertykeys(i))] = entry.propertyvalues(i);
    return record;
}

// Turns the two lists of the message into a map from the mission type to its records. A type
// without records gets no entry, because the entry is created when its first record is added. If a
// type occurs twice, its records are joined in one list.
GamePlayData PlayDataOf(const commons::GamePlayData& entries) {
    GamePlayData data;
    for (int i = 0; i < std::min(entries.keys_size(), entries.values_size()); ++i)
        for (const commons::MissionRecord& record : entries.values(i).records())
            data[MissionType(entries.keys(i))].push_back(RecordOf(record));
    return data;
}

// The type of the pass arrives as a name and not as a number; an unknown name counts as Normal. A
// missing end date becomes Never, because TimeOf would return an empty DateTime, which would look
// like a season that is long over.
BattlePass PassOf(const commons::BattlePass& pass) {
    return {
        .SeasonId = pass.season_id(),
        .Type = EnumFromName<BattlePassType>(pass.type()).value_or(BattlePassType::Normal),
        .Level = pass.level(),
        .PassPoints = pass.pass_points(),
        .PointsInStock = pass.points_in_stock(),
        .StockRefillTime = TimeOf(pass.stock_refill_time()),
        .SeasonEndDate = pass.has_season_end_date() ? TimeOf(pass.season_end_date()) : Never,
        .OverflowRewardCount = pass.overflow_reward_count(),
    };
}

MyRoom RoomOf(const commons::UserState& state) {
    // Returns the defaults of MyRoom, in which the level is 1. Reading the absent message would
    // give level 0.
    if (!state.has_room()) return {};
    const commons::Room& room = state.room();
    return {
        .Level = room.level(),
        .HeroIds = ToList(room.heroids()),
        .Performance = room.performance(),
        .SponsorshipId = room.sponsorshipid(),
        .SponsorshipProgress = room.sponsorshipprogress(),
        .PerformingSince = TimeOf(room.performingsince()),
    };
}

ChallengeData ChallengeDataOf(const commons::ChallengeData& challenge) {
    ChallengeData data{
        .ClearedMapCount = challenge.clearedmapcount(),
        .SkippedMapCount = challenge.skippedmapcount(),
        .Score = challenge.score(),
        .StartDate = TimeOf(challenge.startdate()),
        .EndDate = TimeOf(challenge.enddate()),
    };
    // Keeps the order of the message, because the last record is the map to play next. Each map is
    // copied out of the message, so the account doesn't depend on the message's lifetime. Copies
    // of the account share these maps, which is why they are const.
    for (const commons::ChallengeRecord& record : challenge.records())
        data.Records.push_back({
            .Map = std::make_shared<const commons::MapEntry>(record.map()),
            .Challenges = record.challenges(),  // the player's attempts at this map
            .ClearDate = TimeOf(record.cleardate()),
            .Skipped = record.skipped(),
        });
    return data;
}

// Copies the texts as they were sent, so they may still be localization keys. InPlayersLanguage
// translates them when they are shown.
Mail MailOf(const commons::Mail& mail) {
    return {
        .MailId = mail.mailid(),
        .Sender = mail.sender(),
        .Subject = mail.subject(),
        .Body = mail.body(),
        .Type = MailType(mail.type()),
        .Read = mail.read(),
        .TaskId = mail.taskid(),
        .RewardIds = ToList(mail.rewardids()),
        .SentDate = TimeOf(mail.sentdate()),
        .Expiration = TimeOf(mail.expiration()),
    };
}

// Reads the nested message with the player's basic data. The other Read functions take the
// UserState around it.
void ReadPlayer(const commons::UserData& player, UserData& account) {
    account.UserId = player.userid();
    account.Nickname = player.nickname();
    account.RunnerTag = player.runnertag();
    account.FriendRunnerTags = ToList(player.friendrunnertags());
    account.AccountLevel = player.accountlevel();
    account.Exp = float(player.accountexp());
    account.Ranked = player.ranked();
    account.Mmr = player.mmr();
    account.Gold = player.gold();
    account.Gem = player.gem();
    account.HeroMaterial = player.heromaterial();
    account.SuperCoin = player.supercoin();
    account.BoxTicket = player.boxticket();
}

Consumable ConsumableOf(const commons::ConsumableEntry& entry) {
    return {.ConsumableId = entry.consumableid(), .Count = entry.count()};
}

void ReadCollection(const commons::UserState& state, UserData& account) {
    // Entries without an id are filtered out before HeroOf runs, so they don't reach ParseId.
    // Entries of level 0 stay, because they hold the cards for heroes that aren't unlocked yet.
    const auto hasId = [](const commons::HeroEntry& hero) { return !hero.heroid().empty(); };
    account.Heroes = ToList(state.heroes() | std::views::filter(hasId) | std::views::transform(HeroOf));
    account.SelectedHeroId = ParseId(state.selectedheroid());
    account.SelectedSkinId = ParseId(state.selectedskinid());
    account.OwnedDeckItems = OwnedItemsOf(state);
    // These ids are copied without a look at the item table. So the list can contain the id of an
    // item that OwnedItemsOf has skipped, and code that looks for it in OwnedDeckItems must expect
    // to find nothing.
    account.EquippedDeckItemIds = ToList(state.equippeddeckitemids());
    account.ConsumableInventory = ToList(state.consumableinventory() | std::views::transform(ConsumableOf));
    account.EquippedConsumableIds = ToList(state.equippedconsumableids());
    account.OwnedProfileIconIds = ToList(state.ownedprofileiconids());
    account.EquippedProfileIconId = state.equippedprofileiconid();
    account.OwnedProfileBackgroundIds = ToList(state.ownedprofilebackgroundids());
    account.EquippedProfileBackgroundId = state.equippedprofilebackgroundid();
    account.EquippedFlagIsoCode = state.equippedflagid();
    account.BoxTicketStockRefillTime = TimeOf(state.boxticketstockrefilltime());
    account.LastBaseClaimableLootboxRollCount = state.lastbaseclaimablelootboxrollcount();
    account.LastExtraClaimableLootboxRollCount = state.lastextraclaimablelootboxrollcount();
}

void ReadProgress(const commons::UserState& state, UserData& account) {
    // The tasks in the message have a random order. They are sorted, so that the account always has them in
    // the same order.
    const std::map<std::string, int> tasks(state.claimabletasks().begin(), state.claimabletasks().end());
    // Adds to the tasks that are already in the account, so the account must be new, as it is in
    // GetUserData. The std::map also ensures that no id is added twice.
    for (const auto& [id, claimState] : tasks) account.ClaimableTasks.Add(id, claimState);
    account.LifetimePlayData = PlayDataOf(state.lifetimeplaydata());
    account.AllDailyMissions = MissionsOf(state.dailymissions(), /*kindForLog=*/"Daily");
    account.AllPassMissions = MissionsOf(state.passmissions(), /*kindForLog=*/"Pass");
    account.MissionRerollCost = state.missionrerollcost();
    account.CurrentMissionRerollCount = state.currentmissionrerollcount();
    account.WeeklyMissionPoint = state.weeklymissionpoint();
    account.WeeklyMissionExpiration = TimeOf(state.weeklymissionexpiration());
    account.WelcomeAttendancePoint = state.welcomeattendancepoint();
    account.WelcomeAttendanceExpiration = TimeOf(state.welcomeattendanceexpiration());
    account.BattlePass = PassOf(state.battlepass());
    account.Room = RoomOf(state);
}

void ReadMailboxAndAds(const commons::UserState& state, UserData& account) {
    account.Mailbox = ToList(state.mailbox() | std::views::transform(MailOf));
    // Appends, unlike the assignment to Mailbox above, so this too needs an account whose list is
    // still empty.
    for (const commons::RewardedAd& advertisement : state.rewardedads())
        account.RewardedAds.push_back({advertisement.taskid(), TimeOf(advertisement.expiration())});
    account.RemoveAds = state.removeads();
}

void ReadSoloModes(const commons::UserState& state, UserData& account) {
    account.FavoriteMaps = ToList(state.favoritemaps());
    account.LikedMaps = ToList(state.likedmaps());
    account.DislikedMaps = ToList(state.dislikedmaps());
    account.DailyPuzzleLifeCount = state.dailypuzzlelifecount();
    account.DailyPuzzleLifeRefillTime = TimeOf(state.dailypuzzleliferefilltime());
    account.DailyPuzzleLifeAdTicket = state.dailypuzzlelifeadticketcount();
    account.DailyPuzzleLifeAdTicketRefillTime = TimeOf(state.dailypuzzlelifeadticketrefilltime());
    account.StageAttemptCount = state.stageattemptcount();
    // The message has separate fields for each difficulty, so the same conversion is written out
    // three times. When Challenge gets a new field, add it to all three: a field that is left out
    // compiles and silently keeps its default.
    account.ChallengeEasy = {
        .LifeCount = state.challengeeasylifecount(),
        .SkipCount = state.challengeeasyskipcount(),
        .HighestScore = state.challengeeasyhighestscore(),
        .AttemptCount = state.challengeeasyattemptcount(),
        .LifeAdTicket = state.challengeeasylifeadticketcount(),
        .LifeAdTicketRefillTime = TimeOf(state.challengeeasylifeadticketrefilltime()),
        .Data = ChallengeDataOf(state.challengeeasydata()),
    };
    account.ChallengeNormal = {
        .LifeCount = state.challengenormallifecount(),
        .SkipCount = state.challengenormalskipcount(),
        .HighestScore = state.challengenormalhighestscore(),
        .AttemptCount = state.challengenormalattemptcount(),
        .LifeAdTicket = state.challengenormallifeadticketcount(),
        .LifeAdTicketRefillTime = TimeOf(state.challengenormallifeadticketrefilltime()),
        .Data = ChallengeDataOf(state.challengenormaldata()),
    };
    account.ChallengeHard = {
        .LifeCount = state.challengehardlifecount(),
        .SkipCount = state.challengehardskipcount(),
        .HighestScore = state.challengehardhighestscore(),
        .AttemptCount = state.challengehardattemptcount(),
        .LifeAdTicket = state.challengehardlifeadticketcount(),
        .LifeAdTicketRefillTime = TimeOf(state.challengehardlifeadticketrefilltime()),
        .Data = ChallengeDataOf(state.challengeharddata()),
    };
}

}  // namespace

// A Timestamp counts nanoseconds, and a DateTime counts ticks of 100 nanoseconds. Both conversions
// below use this factor.
constexpr int nanosecondsPerTick = 100;

DateTime TimeOf(const google::protobuf::Timestamp& time) {
    // An absent Timestamp reads as zero seconds and zero nanoseconds. Hence the very start of 1970
    // can't be told from a missing time, and also gives an empty DateTime.
    const bool isMissing = time.seconds() == 0 && time.nanos() == 0;
    if (isMissing) return {};
    // Limits the seconds to the range from the empty DateTime to Never before they are converted
    // to ticks, whatever number the message contains.
    const int64_t seconds = std::clamp(time.seconds(), DateTime().UnixSeconds(), Never.UnixSeconds());
    // The division drops what is smaller than a tick: 1,234,567 nanoseconds become 12,345 ticks,
    // and the last 67 nanoseconds are lost.
    return {DateTime::FromUnixSeconds(seconds).Ticks + time.nanos() / nanosecondsPerTick};
}

google::protobuf::Timestamp TimestampOf(DateTime time) {
    google::protobuf::Timestamp stamp;
    stamp.set_seconds(time.UnixSeconds());
    // The remainder is the part of the time after the last full second: 12,345 ticks give
    // 1,234,500 nanoseconds. It is less than a second, so the product stays below 1,000,000,000
    // and fits into int32_t.
    stamp.set_nanos(int32_t(time.Ticks % DateTime::TicksPerSecond) * nanosecondsPerTick);
    return stamp;
}

UserData UserStateExtensions::GetUserData(const commons::UserState& state) {
    // An absent account reads as an empty message and not as an error. Without this check, the
    // result would look like a valid account with no id.
    if (state.userdata().userid().empty())
        throw std::runtime_error("the backend's response contains no account");
    UserData account;
    ReadPlayer(state.userdata(), account);
    ReadCollection(state, account);
    ReadProgress(state, account);
    ReadMailboxAndAds(state, account);
    ReadSoloModes(state, account);
    account.CurrentGroupId = state.currentgroupid();
    return account;
}

// The reverse of PlayDataOf and RecordOf. The enums are again converted by number.
commons::GamePlayData ToProto(const GamePlayData& playData) {
    commons::GamePlayData data;
    // The message stores each std::map as two lists in the same order: its keys and its values.
    for (const auto& [type, records] : playData) {
        // The key and its list of records are added together, even if the list is empty. This
        // keeps both lists equally long, so that readers can match them by index.
        data.add_keys(commons::Mission::Type(type));
        commons::MissionRecords& list = *data.add_values();
        for (const MissionRecord& record : records) {
            commons::MissionRecord& entry = *list.add_records();
            entry.set_measuretype(commons::Mission::Measure::Type(record.MeasureType));
            entry.set_measurevalue(record.MeasureValue);
            for (const auto& [property, value] : record.Properties) {
                entry.add_propertykeys(commons::Mission::Property::Type(property));
                entry.add_propertyvalues(value);
            }
        }
    }
    return data;
}

// The first occurrence of the property decides. A record without the property doesn't match, even
// if the wanted value is 0.
static bool HasProperty(const commons::MissionRecord& record, MissionPropertyType property, int value) {
    for (int i = 0; i < std::min(record.propertykeys_size(), record.propertyvalues_size()); ++i)
        if (int(record.propertykeys(i)) == int(property)) return record.propertyvalues(i) == value;
    return false;
}

static bool HasProperties(
    const commons::MissionRecord& record, const std::map<MissionPropertyType, int>& properties) {
    // Properties of the record that weren't asked for don't matter: a record with A = 1 and B = 2
    // matches a search for A = 1. If `properties` is empty, all_of returns true, so every record
    // matches.
    return std::ranges::all_of(properties,
        [&record](const auto& property) { return HasProperty(record, property.first, property.second); });
}

// Adds up the matching records of one mission type. Two matching records with the values 3 and 4
// give 7, and no match gives 0. It works on the message itself, because it needs the merge type,
// which RecordOf doesn't copy.
int GamePlayDataExtensions::GetValue(const commons::GamePlayData& lifetimeData, MissionType type,
    const std::map<MissionPropertyType, int>& properties) {
    // Returns whether the record says how often something has happened in all runs together.
    const auto isTotalCount = [](const commons::MissionRecord& record) {
        // Both conditions are needed, because values with another unit or another way of merging
        // can't be added to a count.
        return record.measuretype() == commons::Mission::Measure::Count &&
               record.mergetype() == commons::Mission::Merge::Total;
    };
    int totalCount = 0;
    // keys(i) is the type of the records in values(i).
    for (int i = 0; i < std::min(lifetimeData.keys_size(), lifetimeData.values_size()); ++i) {
        // The search goes on after a match, so if a type occurs twice among the keys, the records
        // of both lists are counted.
        if (MissionType(lifetimeData.keys(i)) != type) continue;
        for (const commons::MissionRecord& record : lifetimeData.values(i).records())
            if (isTotalCount(record) && HasProperties(record, properties))
                totalCount += record.measurevalue();
    }
    return totalCount;
}

}  // namespace Orvanta
