#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Clock.h"
#include "data/modes/MatchType.h"
#include "data/progression/BattlePassData.h"
#include "data/progression/GamePlayData.h"
#include "data/progression/MissionData.h"
#include "foundations/Dictionary.h"
#include "simulation/deck/DeckItem.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// --- what accounts are made of

struct DailyMission {
    std::string TaskId;  // empty: none
    DateTime Expiration;
    MissionType Type{};
    int MeasureValue = 0;              // how far it is; MissionData says how far it has to come
    MissionMeasureType MeasureType{};  // and in what
};

struct BattlePass {
    std::string SeasonId;
    BattlePassType Type{};
    int Level = 0;
    int PassPoints = 0;  // towards the next level
    int PointsInStock = 0;
    DateTime StockRefillTime;
    DateTime SeasonEndDate;
    int OverflowRewardCount = 0;  // earned beyond the last level
};

struct ChallengeRecord {
    std::shared_ptr<const commons::MapEntry> Map;
    int Challenges = 0;  // how often it was tried
    DateTime ClearDate;
    bool Skipped = false;
};
struct ChallengeData {
    int ClearedMapCount = 0;
    int SkippedMapCount = 0;
    int Score = 0;
    std::vector<ChallengeRecord> Records;  // the last one is the map to play next
    DateTime StartDate;
    DateTime EndDate;
};
// One difficulty of the endless run.
struct Challenge {
    int LifeCount = 0;
    int SkipCount = 0;  // maps that may still be skipped
    int HighestScore = 0;
    int AttemptCount = 0;
    int LifeAdTicket = 0;  // lives that advertisements may still bring
    DateTime LifeAdTicketRefillTime;
    ChallengeData Data;
};

// An advertisement that brings something, once until it expires.
struct RewardedAd {
    std::string TaskId;
    DateTime Expiration;
};

enum class MailType { Normal, Important };
struct Mail {
    std::string MailId;
    std::string Sender, Subject, Body;  // to be read by InOwnLanguage
    MailType Type{};
    bool Read = false;
    std::string TaskId;  // claims what it brings
    std::vector<std::string> RewardIds;
    DateTime SentDate;
    DateTime Expiration;
};

// Letters to everybody are texts of this game, as the backend doesn't know who reads which language.
std::string InOwnLanguage(const std::string& text);

struct Consumable {
    std::string ConsumableId;
    int Count = 0;
};

// The player's own room, and who pays for it.
struct MyRoom {
    int Level = 1;
    std::vector<int> HeroIds;        // by place; 0: nobody
    float Performance = 0;           // of those who live there
    int SponsorshipId = 0;           // 0: none
    double SponsorshipProgress = 0;  // when the performance was last another one
    DateTime PerformingSince;

    int HeroAt(size_t place) const { return place < HeroIds.size() ? HeroIds[place] : 0; }
};

// --- the account

// What the backend last said of the player. Screens read it from the UserDataManager each time, and draw anew on
// UserDataSyncEvent; nobody changes it.
struct UserData {
    struct HeroData {
        int HeroId = 0;
        int Level = 0;
        int MasteryLevel = 0;
        float MasteryExp = 0;  // in all
        std::vector<int> OwnedSkinIds;
        int SelectedSkinId = 0;  // 0 is none
        int CardCount = 0;       // enough of them bring the runner

        float ExpFromCurLevel() const;
    };

    std::string UserId;
    std::string Nickname;   // empty until one has been chosen
    std::string RunnerTag;  // Kim#0001, by which others find the player
    std::vector<std::string> FriendRunnerTags;
    std::string CurrentGroupId;  // the player's party; empty: none
    int AccountLevel = 1;
    float Exp = 0;  // in all
    bool Ranked = false;
    float Mmr = 0;

    int Gold = 0;
    int Gem = 0;
    int HeroMaterial = 0;
    int SuperCoin = 0;
    int BoxTicket = 0;
    DateTime BoxTicketStockRefillTime;
    int LastBaseClaimableLootboxRollCount = 0;
    int LastExtraClaimableLootboxRollCount = 0;

    std::vector<HeroData> Heroes;  // of whom the player has something
    int SelectedHeroId = 0;
    int SelectedSkinId = 0;
    std::vector<DeckItem> OwnedDeckItems;
    std::vector<int> EquippedDeckItemIds;  // in slot order
    std::vector<Consumable> ConsumableInventory;
    std::vector<int> EquippedConsumableIds;

    // How others see the player, where a backend has such things.
    std::vector<std::string> OwnedProfileIconIds, OwnedProfileBackgroundIds;
    std::string EquippedProfileIconId, EquippedProfileBackgroundId;
    std::string EquippedFlagIsoCode;  // of a country

    GamePlayData LifetimePlayData;  // all that missions ever counted

    std::array<DailyMission, 5> AllDailyMissions;
    std::array<DailyMission, 5> AllPassMissions;
    int MissionRerollCost = 0;
    int CurrentMissionRerollCount = 0;
    int WeeklyMissionPoint = 0;
    DateTime WeeklyMissionExpiration;
    int WelcomeAttendancePoint = 0;  // days
    DateTime WelcomeAttendanceExpiration;
    Orvanta::BattlePass BattlePass;
    MyRoom Room;
    std::vector<Mail> Mailbox;
    std::vector<RewardedAd> RewardedAds;
    bool RemoveAds = false;

    std::vector<std::string> FavoriteMaps, LikedMaps, DislikedMaps;
    int DailyPuzzleLifeCount = 0;
    DateTime DailyPuzzleLifeRefillTime;
    int DailyPuzzleLifeAdTicket = 0;
    DateTime DailyPuzzleLifeAdTicketRefillTime;
    int StageAttemptCount = 0;
    Challenge ChallengeEasy, ChallengeNormal, ChallengeHard;

    // Tasks to what can be had for them: above 0 it can be claimed, -1 it has been.
    Dictionary<std::string, int> ClaimableTasks;

    // ----------------------------------------------------------------------------------------

    bool IsFirstLaunch() const { return Nickname.empty(); }
    float ExpFromCurLevel() const;
    int Trophies() const { return MmrToTrophies(Mmr); }
    static int MmrToTrophies(float mmr);
    static int GetTrophiesDiff(float mmrBeforeMatch, float mmrDiff);
    double TimeUntilNextDay() const;  // seconds; below 0 when it has come

    // Also of those of whom the player has only some cards; they have no level yet.
    const HeroData* GetHeroData(int heroId) const;
    bool OwnsHero(int heroId) const;
    int GetHeroEquippedSkin(int heroId) const;
    bool HasHeroSkin(int heroId, int skinId) const;
    int Lives(MatchType match) const;  // of matches that cost some
    const Challenge& ChallengeOf(MatchType match) const;

    bool ExistClaimableTask(std::string_view taskId) const { return ClaimableTasks.Contains(taskId); }
    bool HasClaimable(std::string_view taskId) const;
    bool HasClaimed(std::string_view taskId) const;
    std::vector<std::string> AllClaimableTaskIds() const;
};

// There is a new account, or new things in it.
struct UserDataSyncEvent {
    const UserData* Previous;
    const UserData* NewSyncedOne;
};

}  // namespace Orvanta
