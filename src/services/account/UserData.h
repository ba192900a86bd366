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

// --- the parts of an account

struct DailyMission {
    std::string TaskId;  // empty if there is no mission
    DateTime Expiration;
    MissionType Type{};
    int MeasureValue = 0;              // the progress; MissionData has the goal
    MissionMeasureType MeasureType{};  // the unit of MeasureValue
};

struct BattlePass {
    std::string SeasonId;
    BattlePassType Type{};
    int Level = 0;
    // The points of this season, which determine the level. Once the player has reached the last level, the
    // backend exchanges points for further rewards, and subtracts them here.
    int PassPoints = 0;
    int PointsInStock = 0;     // the points that races and solo runs can still earn until the next refill
    DateTime StockRefillTime;  // the time of the next refill
    DateTime SeasonEndDate;
    int OverflowRewardCount = 0;  // how many repeated rewards the player has earned beyond the last level
};

struct ChallengeRecord {
    std::shared_ptr<const commons::MapEntry> Map;
    int Challenges = 0;  // the player's attempts at this map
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
// The player's state in one difficulty of the endless run.
struct Challenge {
    int LifeCount = 0;
    int SkipCount = 0;  // maps that may still be skipped
    int HighestScore = 0;
    int AttemptCount = 0;
    int LifeAdTicket = 0;  // how many more lives the player can get for watching advertisements
    DateTime LifeAdTicketRefillTime;
    ChallengeData Data;
};

// An advertisement that the player can watch for a reward, once before it expires.
struct RewardedAd {
    std::string TaskId;
    DateTime Expiration;
};

enum class MailType { Normal, Important };
struct Mail {
    std::string MailId;
    std::string Sender, Subject, Body;  // pass these to InPlayersLanguage before showing them
    MailType Type{};
    bool Read = false;
    std::string TaskId;  // the task whose reward the player can claim; empty if the mail has no rewards
    std::vector<std::string> RewardIds;
    DateTime SentDate;
    DateTime Expiration;
};

// Returns the translation if the text is a localization key, and otherwise the text itself. Mails to all
// players contain keys, because the backend doesn't know the players' languages.
std::string InPlayersLanguage(const std::string& text);

struct Consumable {
    std::string ConsumableId;
    int Count = 0;
};

// The player's room and the heroes who live in it. The room can have a sponsorship, which progresses with
// time: the better the heroes' performance, the faster. When the progress reaches the sponsorship's goal, the
// player can claim rewards.
struct MyRoom {
    int Level = 1;
    std::vector<int> HeroIds;        // the hero at each place; 0 if the place is free
    float Performance = 0;           // of the heroes in the room
    int SponsorshipId = 0;           // 0 if there is none
    double SponsorshipProgress = 0;  // the progress at the time PerformingSince
    DateTime PerformingSince;

    int HeroAt(size_t place) const { return place < HeroIds.size() ? HeroIds[place] : 0; }
};

// --- the account

// The player's account, as the backend last sent it. Whenever the backend sends the account again, the
// UserData in the UserDataManager is replaced. So don't keep pointers into it, and update screens on
// UserDataSyncEvent.
struct UserData {
    struct HeroData {
        int HeroId = 0;
        int Level = 0;
        int MasteryLevel = 0;
        float MasteryExp = 0;  // total, not since the last level
        std::vector<int> OwnedSkinIds;
        int SelectedSkinId = 0;  // 0 for the default skin
        int CardCount = 0;       // enough cards unlock the hero

        float ExpFromCurLevel() const;
    };

    std::string UserId;
    std::string Nickname;   // empty until one has been chosen
    std::string RunnerTag;  // "Kim#0001"; unique, so that other players find this player
    std::vector<std::string> FriendRunnerTags;
    std::string CurrentGroupId;  // the player's party; empty if there is none
    int AccountLevel = 1;
    float Exp = 0;  // total, not since the last level
    bool Ranked = false;
    float Mmr = 0;

    int Gold = 0;
    int Gem = 0;
    int HeroMaterial = 0;
    int SuperCoin = 0;
    int BoxTicket = 0;
    DateTime BoxTicketStockRefillTime;
    // The player rolls a loot box from a race several times before it opens: as often as the sum of these two
    // numbers. Rolling doesn't change them.
    int LastBaseClaimableLootboxRollCount = 0;
    int LastExtraClaimableLootboxRollCount = 0;

    std::vector<HeroData> Heroes;  // includes heroes for which the player only has cards
    int SelectedHeroId = 0;
    int SelectedSkinId = 0;
    std::vector<DeckItem> OwnedDeckItems;
    std::vector<int> EquippedDeckItemIds;  // in slot order
    std::vector<Consumable> ConsumableInventory;
    std::vector<int> EquippedConsumableIds;

    // The player's profile.
    std::vector<std::string> OwnedProfileIconIds, OwnedProfileBackgroundIds;
    std::string EquippedProfileIconId, EquippedProfileBackgroundId;
    std::string EquippedFlagIsoCode;  // two letters

    GamePlayData LifetimePlayData;  // the player's results in all runs, such as the number of matches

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

    // The states of the player's tasks, by id: above 0 if the reward can be claimed, 0 if the task isn't
    // achieved yet, -1 if the reward has been claimed.
    Dictionary<std::string, int> ClaimableTasks;

    // ----------------------------------------------------------------------------------------

    bool IsFirstLaunch() const { return Nickname.empty(); }
    float ExpFromCurLevel() const;
    int Trophies() const { return MmrToTrophies(Mmr); }
    static int MmrToTrophies(float mmr);
    static int GetTrophiesDiff(float mmrBeforeMatch, float mmrDiff);
    double TimeUntilNextDay() const;  // seconds; negative if a new day has begun since the account was sent

    // Returns null if the player has neither the hero nor cards for it. A hero for which the player only has
    // cards has level 0.
    const HeroData* GetHeroData(int heroId) const;
    bool OwnsHero(int heroId) const;
    int GetHeroEquippedSkin(int heroId) const;
    bool HasHeroSkin(int heroId, int skinId) const;
    int Lives(MatchType match) const;  // 0 for matches that cost no lives
    const Challenge& ChallengeOf(MatchType match) const;

    bool ExistClaimableTask(std::string_view taskId) const { return ClaimableTasks.Contains(taskId); }
    bool HasClaimable(std::string_view taskId) const;
    bool HasClaimed(std::string_view taskId) const;
    std::vector<std::string> AllClaimableTaskIds() const;
};

// Posted when the backend has sent the account, whether or not it has changed.
struct UserDataSyncEvent {
    const UserData* Previous;
    const UserData* NewSyncedOne;
};

}  // namespace Orvanta
