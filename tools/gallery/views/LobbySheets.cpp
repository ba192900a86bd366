/*
 * Shows the lobby's screens for tiers, tasks, mail, lives, rankings, the pass and rewards with
 * invented data. Most sheets call SetUpPlayerKim first, add what their own screen needs to the
 * shared user data, and only then create the view. Sheets derived from Screen put the view below
 * their own object. Those derived from PopupOfTheLobby wait for the lobby first and then open
 * their screen through UIManager or a static Open.
 */
#include "account/UserDataManager.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/MailData.h"
#include "data/progression/OtherTaskData.h"
#include "definition/user_data.pb.h"
#include "hosted/Ads.h"
#include "lobby/LobbyUI.h"
#include "lobby/TopFrameUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/mail/MailBoxUI.h"
#include "lobby/pass/BattlePassUI.h"
#include "lobby/rankings/RankLeaderboardUI.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "lobby/rewards/LootBoxRewardUI_Old.h"
#include "lobby/tasks/TasksUI.h"
#include "lobby/tiers/MMRTierUI.h"
#include "lobby/tiers/MmrTierIncreasePopupUI.h"
#include "views/PopupOfTheLobby.h"

// The screens of the lobby, with the data of a player who has played for a while.

namespace Orvanta {

namespace {

// Writes into the one user data object that the sheets share, so fields not set here keep the
// values they had before. Call it before adding data for a single screen, because it also sets
// tasks and dates.
void SetUpPlayerKim() {
    UserData& player = UserDataManager::Instance().UserData;
    player.UserId = "kim";
    player.Nickname = "Kim";
    player.RunnerTag = "Kim#0001";
    player.Ranked = true;
    player.Mmr = 47;
    player.SelectedHeroId = 1;
    player.SelectedSkinId = 101;
    // Counted from the present, so five hours are left whenever the sheet is opened. The missions
    // and the advertisements reuse this moment as their own end.
    player.WelcomeAttendanceExpiration = Time().UtcNow().AddSeconds(5 * 3600);
    // The value -1 marks a reward that has been taken and 1 a reward that waits, so the third one
    // is left to claim.
    for (const char* claimed : {"welcome_1", "welcome_2"}) player.ClaimableTasks.Set(claimed, -1);
    player.ClaimableTasks.Set("welcome_3", 1);
}

class TierSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        IBaseUI& screen = View::Create<MMRTierUI>(&Object());
        // The view is created directly and not through UIManager, so the sheet calls OnOpen
        // itself.
        screen.OnOpen();
    }
};
class TierUpSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        IBaseUI& screen = View::Create<MmrTierIncreasePopupUI>(&Object());
        screen.OnOpen();
    }
};
class AttendanceSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        View::Create<TasksUI>(&Object());
    }
};
class MissionsSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        UserData& player = UserDataManager::Instance().UserData;
        // Pairs of a mission and its progress. Compared with the number in the id, 3 and 3000
        // reach it, while 4 of 8, 120 of 500 and 1 of 3 do not.
        const std::pair<const char*, int> missions[] = {{"mission_runs_3", 3}, {"mission_boxes_8", 4},
            {"mission_distance_3000", 3000}, {"mission_survive_500", 120}, {"mission_bola_3", 1}};
        for (size_t i = 0; i < std::size(missions); ++i)
            player.AllDailyMissions[i] = {
                missions[i].first, player.WelcomeAttendanceExpiration, {}, missions[i].second};
        player.ClaimableTasks.Set("daily_mission_1", -1);
        player.ClaimableTasks.Set("daily_mission_3", 1);
        player.WeeklyMissionPoint = 230;
        // 3.3 * 86400 is 285120 seconds, so three days and a little over seven hours are left.
        player.WeeklyMissionExpiration = Time().UtcNow().AddSeconds(3.3 * 86400);
        player.ClaimableTasks.Set("weekly_mission_task_id_01", -1);
        player.ClaimableTasks.Set("weekly_mission_task_id_02", 1);
        // The page is changed on the finished view. AttendanceSheet creates the same view and
        // leaves it on the page it starts with.
        View::Create<TasksUI>(&Object()).ChangePage(TaskPageType::Mission);
    }
};
REGISTER_COMPONENT(MissionsSheet)

// The list of advertisements, with a fake service that offers some.
class AdvertisementsSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        UserData& player = UserDataManager::Instance().UserData;
        for (const char* task : {"ad_gold", "daily_puzzle_life", "challenge_easy_life"})
            player.RewardedAds.push_back({task, player.WelcomeAttendanceExpiration});
        // One of the three offers is already used up, so the list has both states.
        player.ClaimableTasks.Set("ad_gold", -1);
        // Plugged in before the view is created, so that the view finds the service from its first
        // moment.
        Ads.Plug(_ads);
        View::Create<TasksUI>(&Object()).ChangePage(TaskPageType::Ads);
    }
    // The service is a member of this sheet, so it is unplugged when the sheet goes and is not
    // used after its owner is gone.
    void OnDestroyed() override { Ads.Unplug(); }

    struct : AdService {
        bool IsAvailable() override { return true; }
    } _ads;
};
REGISTER_COMPONENT(AdvertisementsSheet)

class MailSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        UserData& player = UserDataManager::Instance().UserData;
        player.Mailbox.clear();
        for (const auto& [taskId, letter] : DataManager::MailData) {
            // Day 14 is the present. A letter of day 4 was sent ten days ago, as 86400 * (4 - 14)
            // seconds is minus ten days, and with 30 days to live it has 20 left.
            const DateTime sent = Time().UtcNow().AddSeconds(86400. * (letter.Day - 14));
            player.Mailbox.push_back({.MailId = taskId,
                .Sender = LocalizationManager::Get(letter.Sender),
                .Subject = LocalizationManager::Get(letter.SubjectKey),
                .Body = LocalizationManager::Get(letter.BodyKey),
                .Read = letter.Day < 7,
                .TaskId = taskId,
                .RewardIds = DataManager::MailTaskData[taskId].RewardIds,
                .SentDate = sent,
                .Expiration = sent.AddSeconds(30 * 86400)});
            // Rewards are taken below day 5 but letters are read below day 7, so days 5 and 6 give
            // read letters whose reward still waits.
            player.ClaimableTasks.Set(taskId, letter.Day < 5 ? -1 : 1);
        }
        // The fourth letter is made important and gets a link before the view is created, so
        // MailData must have at least four letters.
        player.Mailbox[3].Type = MailType::Important;
        player.Mailbox[3].Body += "\n<link=https://example.com/news>example.com/news</link>";
        IBaseUI& screen = View::Create<MailBoxUI>(&Object());
        screen.OnOpen();
        // Selects the fourth letter by its id. This comes after OnOpen, when the mailbox is there
        // to receive the event.
        Post(MailBoxUIEvent{player.Mailbox[3].MailId});
    }
};
REGISTER_COMPONENT(MailSheet)
REGISTER_COMPONENT(TierSheet)
REGISTER_COMPONENT(TierUpSheet)
REGISTER_COMPONENT(AttendanceSheet)

// The popup that sells lives, with a fake service that offers advertisements.
class LivesSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        UserDataManager::Instance().UserData.Gem = 20;
        UserDataManager::Instance().UserData.DailyPuzzleLifeAdTicket = 2;
        Ads.Plug(_ads);
        const GameObject& popup = View::Create<LifePurchaseUI>(&Object()).Object();
        // Both slots are looked up by type below the popup and are told directly which kind of
        // life to offer. They must get the same type, or the two halves of the popup would not
        // belong together.
        popup.GetInChildren<LifePurchaseSlotUI>()->Refresh(LifePurchaseType::DailyPuzzleLife);
        popup.GetInChildren<LifePurchaseAdSlotUI>()->Refresh(LifePurchaseType::DailyPuzzleLife);
    }
    void OnDestroyed() override { Ads.Unplug(); }

    struct : AdService {
        bool IsAvailable() override { return true; }
    } _ads;
};
REGISTER_COMPONENT(LivesSheet)

class LeaderboardSheet final : public Screen {
    void OnStarted() override {
        SetUpPlayerKim();
        const GameObject& screen = View::Create<RankLeaderboardUI>(&Object()).Object();
        const char* names[] = {
            "Mina", "Oskar", "Turbo Snail", "Kim", "달리는토끼", "Lea", "The Longest Name Ever"};
        frontend::GetMmrLeaderboardResponse board;
        for (int i = 0; i < 500; ++i) {
            commons::MmrLeaderboardEntry& entry = *board.add_leaderboard();
            // Row 3 gets the id of the player, and 3 % 7 picks the name Kim as well, so the player
            // is found in the board.
            entry.set_userid(i == 3 ? "kim" : std::to_string(i));
            entry.set_runnertag(std::string(names[i % 7]) + "#" + std::to_string(1000 + i));
            // Falls by 17 per row. Row 3 gets 98 - 51 = 47, which equals the Mmr that
            // SetUpPlayerKim sets, so change both together.
            entry.set_mmr(float(98 - i * 17));
            // The last ranked row is row 5 with 98 - 85 = 13. Row 6 would have -4, so the ranked
            // rows end before the values turn negative.
            entry.set_ranked(i < 6);
            entry.set_selectedheroid(std::to_string(1 + i % 8));
            // Hero and skin stay in step, the skin being the hero times 100 plus 1. Row 9 leaves 1
            // when divided by 8 and gets hero 2 with skin 201.
            entry.set_selectedskinid(std::to_string(101 + i % 8 * 100));
        }
        const UserData& player = UserDataManager::Instance().UserData;
        screen.FindBelow("_rankLeaderboardSlotListUI")
            ->Get<RankLeaderboardSlotListUI>()
            ->SetData(SortLeaderboardEntries(board, player));
        // Place 4 is row 3 of the board, counted from one.
        screen.FindBelow("_userSlotUI")->Get<RankLeaderboardSlotUI>()->ApplyData(OwnRow(4, player));

        frontend::LookupUserResponse best;
        // The tag and the value 98 repeat row 0 of the board, so both parts of the screen name the
        // same leader.
        best.set_runnertag("Mina#1000");
        best.set_topmmr(98);
        best.mutable_hero()->set_heroid("3");
        best.mutable_hero()->set_selectedskinid("302");
        for (const int item : {20001, 20004, 20006, 20010, 20011, 20003}) {
            best.add_deckitems()->set_deckitemid(item);
            // The level is derived from the id and lies between 1 and 9: 20001 leaves 3 and gives
            // level 4, 20006 leaves 8 and gives level 9.
            best.mutable_deckitems(best.deckitems_size() - 1)->set_level(item % 9 + 1);
        }
        screen.FindBelow("_leaderboardViewUI")->Get<RankLeaderboardViewUI>()->Show(best);
    }
};
REGISTER_COMPONENT(LeaderboardSheet)

class PassSheet final : public PopupOfTheLobby {
    void Open() override {
        SetUpPlayerKim();
        UserData& player = UserDataManager::Instance().UserData;
        // Takes the season from the first row, so that the player's season matches the data. The
        // table must have at least one row.
        player.BattlePass.SeasonId = DataManager::BattlePassData.begin()->second.SeasonId;
        player.BattlePass.SeasonEndDate = Time().UtcNow().AddSeconds(20 * 86400.);
        player.BattlePass.Level = 4;
        // The player is on level 4: rows below level 3 are claimed, those of level 3 wait, and
        // rows from level 4 on are not set.
        for (const auto& [task, row] : DataManager::BattlePassData)
            if (row.Level < 4) player.ClaimableTasks.Set(task, row.Level < 3 ? -1 : 1);
        UIManager::Instance().OpenUI<BattlePassUI>();
    }
};
REGISTER_COMPONENT(PassSheet)

class WonSkinSheet final : public PopupOfTheLobby {
    void Open() override {
        RewardSlotData skin(DataManager::ContentData[302], 1);
        // The skin is shown as replaced by 500 gold, which is content 90001.
        skin.ReplacementContentId = 90001;
        skin.ReplacementAmount = 500;
        // The same reward is passed twice, so the popup has two entries.
        CommonRewardPopupUI::Open({skin, skin});
    }
};
class WonItemSheet final : public PopupOfTheLobby {
    void Open() override {
        SetUpPlayerKim();
        CommonRewardPopupUI::Open({RewardSlotData(DataManager::ContentData[20001], 3)});
    }
};
REGISTER_COMPONENT(WonItemSheet)
// Reward cards that are replaced by gold, because the player has enough of them.
class KnownItemSheet final : public PopupOfTheLobby {
    void Open() override {
        SetUpPlayerKim();
        RewardSlotData cards(DataManager::ContentData[20001], 10);
        cards.ReplacementContentId = 90001;
        cards.ReplacementAmount = 2500;
        CommonRewardPopupUI::Open({cards});
    }
};
REGISTER_COMPONENT(KnownItemSheet)
class LootBoxSheet final : public PopupOfTheLobby {
    void Open() override { LootBoxRewardUI::Open({{.Tier = LootBoxTier::Epic}}, {}); }
};
REGISTER_COMPONENT(WonSkinSheet)
// So many rewards that they are shown side by side. Some of them are replaced by gold.
class WinningsSheet final : public PopupOfTheLobby {
    void Open() override {
        std::vector<RewardSlotData> all;
        // The first entry spells out std::pair, from which the type of the whole list is deduced.
        // The others can then be plain braces.
        for (const auto& [content, amount] :
            {std::pair(90001, 1200), {90002, 20}, {2, 4}, {302, 1}, {20001, 6}, {20010, 3}, {20011, 12}})
            all.emplace_back(DataManager::ContentData[content], amount);
        // Indexes into `all`, so they depend on the order above: 2 is content 2, 3 is content 302
        // and 5 is content 20010.
        for (const size_t known : {2, 3, 5}) {
            all[known].ReplacementContentId = 90001;
            all[known].ReplacementAmount = 2500;
        }
        // The rewards go in as the third list and the first two stay empty, whereas LootBoxSheet
        // passes a box in the first one.
        LootBoxRewardUI::Open({}, {}, all);
    }
};
REGISTER_COMPONENT(WinningsSheet)
class OldLootBoxSheet final : public PopupOfTheLobby {
    void Open() override {
        const auto some = [](int content, int amount) {
            return RewardSlotData(DataManager::ContentData[content], amount);
        };
        LootBoxRewardUI_Old::Open({{LootBoxTier::Epic, {some(90001, 200), some(302, 1)}}});
        const GameObject& screen = UIManager::Instance().GetUI<LootBoxRewardUI_Old>()->Object();
        // Wraps the object as a button, so that its click handlers can be called without a real
        // touch.
        const Button next(*screen.FindBelow("_btnCanvas"));
        for (int touch = 0; touch < 4; ++touch) next.Clicked().Call();  // shows the second reward
    }
};
// The gains of a race, which fly to their counters.
class GainsSheet final : public PopupOfTheLobby {
    void Open() override {
        SetUpPlayerKim();
        UIManager::Instance().ActiveUI<TopFrameUI>(true);
        LobbyUI& lobby = *UIManager::Instance().OpenUI<LobbyUI>();
        // The order matters from here on: gains are held back before the data changes, the event
        // then announces the change, and the effect is played last.
        CurrencyChangeBroadcaster::HoldBackGains();
        UserData& player = UserDataManager::Instance().UserData;
        // A copy and not a reference, because `player` is changed in place and the event needs the
        // old values too.
        const UserData before = player;
        player.Gold += 1000;
        player.Gem += 100;
        player.BattlePass.PassPoints += 200;
        player.Exp += 20;
        Post(UserDataSyncEvent{&before, &player});
        lobby.PlayAcquireEffect();
    }
};
REGISTER_COMPONENT(GainsSheet)
REGISTER_COMPONENT(LootBoxSheet)
REGISTER_COMPONENT(OldLootBoxSheet)

}  // namespace

}  // namespace Orvanta
