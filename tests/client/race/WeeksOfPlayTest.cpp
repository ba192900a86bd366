/*
 * Takes a new account through its first rewards, purchases and upgrades, with a backend, a client
 * and a game server run by the test. The sections of the single test build on each other: the race
 * advances a mission that is claimed later, and the bought runner and item are used afterwards.
 * Typically, a section copies the account, acts through the screens, and compares the account and
 * the shown currencies with that copy. The order of sections therefore can't be changed freely.
 */
#include <gtest/gtest.h>

#include "BackendServer.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "lobby/TopFrameUI.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "race/ServedMatch.h"
#include "support/FreshFolder.h"
#include "title/GrantCurrency.h"

namespace Orvanta {
namespace {

// Kim plays with touches, keys and a gamepad. The test itself runs the game server of the matched race.
class WeeksOfPlay : public testing::Test {
protected:
    // The order of these members matters: the backend needs the folder, and Kim's client needs the
    // backend's address and certificate. Destruction runs the other way round, so the client goes
    // before the backend.
    const std::string folder = FreshFolder();
    const BackendServer backend{{.Folder = folder, .ServerProgram = WriteServerProgram(folder)}};
    TestGame server;
    TestClient kim{backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY};

    WeeksOfPlay() {
        // The backend uses the real time.
        kim.On([] { Time().Drive(DateTime::FromUnixSeconds(std::time(nullptr))); });
    }
    // Refers to the account of the current game, so it must be called inside kim.On().
    static const UserData& KnownAccount() { return UserDataManager::Instance().UserData; }
    // Returns a copy, which is why `before` keeps its old values while the game goes on.
    UserData Account() {
        return kim.On([] { return KnownAccount(); });
    }
    template <class Condition>
    bool RaceUntil(const Condition& condition) {
        // Runs both games in step, because a race over the network needs frames on both sides. The
        // limit is 3600 frames, not a span of real time.
        for (int frame = 0; frame < 60 * 60 && !kim.On(condition); ++frame) {
            server.RunFrames(1);
            kim.RunFrames(1);
        }
        return kim.On(condition);
    }
    // Runs the game until the condition is true. Animations of screens run in real time.
    template <class Condition>
    bool WatchUntil(const Condition& condition) {
        const auto begun = std::chrono::steady_clock::now();
        while (!kim.On(condition) && std::chrono::steady_clock::now() - begun < std::chrono::seconds(30)) {
            // Lets Qt handle its events, as the loop of this test would otherwise keep it from
            // doing so.
            kim.On([] { QCoreApplication::processEvents(); });
            kim.RunFrames(1);
        }
        return kim.On(condition);
    }
    // The text picks one of several items with the same name, such as the "_btnSlot" that reads
    // "3,000". A failed wait ends just this function, not the test.
    void Touch(std::string_view item, std::string_view text = {}) {
        ASSERT_TRUE(WatchUntil([&] { return kim.Reaches(item, text); })) << item << " at '" << text << "'";
        kim.Touch(item, text);
    }
    // Clicks through all rewards that are shown.
    void CloseRewards() {
        // Waits for the rewards to appear first, or the next wait would succeed at once, before
        // there is anything to close.
        EXPECT_TRUE(WatchUntil([this] { return kim.Sees("_btnCanvas"); }));
        // This condition also acts: each time it is polled, it touches the canvas, and it becomes
        // true when the canvas is gone.
        const auto isSeen = [this] {
            if (kim.Sees("_btnCanvas")) kim.Touch("_btnCanvas");
            return !kim.Sees("_btnCanvas");
        };
        EXPECT_TRUE(WatchUntil(isSeen));
    }
    // Expects that the currencies on the screen become those of the account, once all gains have flown to
    // their counters.
    void ExpectCurrenciesOnScreen() {
        // Joins the counters in their order on the screen, so gold has to come before gems. With
        // 1200 gold and 30 gems, the text must be "1,200 30 ".
        const auto isShown = [] {
            std::string shown;
            for (const MoneyUI* money : UIManager::Instance().GetUI<TopFrameUI>()->Object().GetAll<MoneyUI>())
                shown += Text(*money->Object().FindBelow("_value")).Get() + " ";
            return shown == Format("{0:N0} {1:N0} ", KnownAccount().Gold, KnownAccount().Gem);
        };
        EXPECT_TRUE(WatchUntil(isShown)) << Account().Gold << " gold, " << Account().Gem << " gems";
    }
};

TEST_F(WeeksOfPlay, GiveTheRewardsThatTheScreensShow) {
    ASSERT_TRUE(kim.WaitsFor("_playerName"));
    kim.Type("Kim\n");
    UserData before = Account();
    // Declared outside the sections because the shop section picks the item and the next one
    // equips it.
    int itemId = 0;
    std::string itemName;
    {
        SCOPED_TRACE("a present for the first day");
        Touch("_btnGetReward", "Day 1");
        CloseRewards();
        EXPECT_EQ(Account().Gold, before.Gold + 200);
        ASSERT_TRUE(kim.GoesToTheLobby());
        ExpectCurrenciesOnScreen();
        before = Account();
    }
    {
        SCOPED_TRACE("a race, and its box");
        Touch("_btnPlay");
        // The file appears by a rename after it has been written in full, so its arguments can be
        // read as soon as it exists.
        ASSERT_TRUE(RaceUntil([this] { return IsMatchWanted(folder); }));
        server.On([this] { ServeMatchOf(folder); });
        ASSERT_TRUE(RaceUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        server.On([] {
            // Skips the bots and stops at the first human, who is Kim.
            for (const Participant* participant : PlayerManager::ActivePlayers()) {
                if (participant->IsBot()) continue;
                // Reports five used items before the match ends. The mission section later claims
                // the task that shows "5/5".
                GamePlayDataManager::Instance().UpdateGamePlayData(participant->GetPlayerRef(),
                    MissionType::TotalItemUse, {MissionMeasureType::Count, 5, {}});
                return GameModeManager::Instance().EndMatch(participant->GetPlayerRef());
            }
        });
        const auto isOver = [this] { return kim.Reads("_acquiredGoldTxt") != ""; };
        ASSERT_TRUE(RaceUntil(isOver));
        // The result counts its amounts up, so reading the gold too early would give a smaller
        // number.
        kim.RunFrames(180);
        const int gold = std::stoi(kim.Reads("_acquiredGoldTxt"));
        Touch("_btnLobby");
        CloseRewards();
        const UserData now = Account();
        EXPECT_EQ(now.BoxTicket, before.BoxTicket - 1);
        // Not an exact comparison, since the rewards closed above may contain gold as well.
        EXPECT_GE(now.Gold, before.Gold + gold);
        EXPECT_EQ(kim.Reads("_ticketCountTxt"), Format("{0}", now.BoxTicket));
        ExpectCurrenciesOnScreen();
    }
    {
        SCOPED_TRACE("a new runner, with the finger");
        // Comes before the copy of the account, so that the gift doesn't distort the price check
        // below.
        GiveCurrency(kim);
        before = Account();
        Touch("_btnRunners");
        // Finds the runner by its price, the same 3000 that must be gone from the account
        // afterwards.
        Touch("_btnSlot", "3,000");
        Touch("_btnRunnersSelect");
        Touch("_btnBuy");
        CloseRewards();
        const UserData now = Account();
        EXPECT_TRUE(now.OwnsHero(2));
        EXPECT_EQ(now.Gold, before.Gold - 3000);
        ExpectCurrenciesOnScreen();
        EXPECT_EQ(kim.Reads("_selectBtnText"), "Select");
        // The button that led to the purchase now selects the runner, as its text "Select" has
        // just confirmed.
        Touch("_btnRunnersSelect");
        EXPECT_TRUE(WatchUntil([] { return KnownAccount().SelectedHeroId == 2; }));
        ASSERT_TRUE(kim.GoesToTheLobby());
    }
    {
        SCOPED_TRACE("the runner gets better, with the gamepad");
        before = Account();
        Touch("_btnRunners");
        Touch("_btnRankUp");
        ASSERT_TRUE(kim.WaitsFor("_btnUpgrade"));
        EXPECT_EQ(kim.Reads("_levelText"), "Level 1");
        kim.Press("<Gamepad>/buttonSouth");
        EXPECT_TRUE(WatchUntil([] { return KnownAccount().GetHeroData(2)->Level == 2; }));
        // Takes the price from the game data for hero 2 at level 1, the level that is being left,
        // so the test doesn't depend on a fixed amount.
        const int cost = kim.On([] { return int(DataManager::HeroesLevelData[2][1].UpgradeCost); });
        EXPECT_EQ(Account().SuperCoin, before.SuperCoin - cost);
        EXPECT_EQ(kim.Reads("_levelText"), "Level 2");
        kim.Press("<Gamepad>/buttonEast");
        ASSERT_TRUE(WatchUntil([this] { return !kim.Sees("_btnUpgrade"); }));
    }
    {
        SCOPED_TRACE("the runner puts on something new");
        Touch("_btnSkin", "Harbour");
        Touch("_btnBuy");
        CloseRewards();
        // `before` still dates from the previous section, which compared just the super coins. An
        // upgrade that cost gems would make this check fail.
        EXPECT_EQ(Account().Gem, before.Gem - 150);
        // The first touch on this skin led to its purchase; now that Kim owns it, the touch puts
        // it on.
        Touch("_btnSkin", "Harbour");
        const auto isWorn = [] { return KnownAccount().GetHeroEquippedSkin(2) == 202; };
        EXPECT_TRUE(WatchUntil(isWorn));
        ASSERT_TRUE(kim.GoesToTheLobby());
        ExpectCurrenciesOnScreen();
    }
    {
        SCOPED_TRACE("the shop has something to throw, by keys");
        // The box contained up to three of these four items, so Kim doesn't have at least one.
        std::tie(itemId, itemName) = kim.On([] {
            const std::vector<DeckItem>& own = KnownAccount().OwnedDeckItems;
            const auto isNew = [&own](int id) { return !std::ranges::count(own, id, &DeckItem::ItemId); };
            const std::array atFirst{20019, 20015, 20023, 20010};
            // At least one of the four is new, so the search can't reach the end and its result
            // may be dereferenced. If Kim owns 20019 and 20015, it picks 20023.
            const ItemData& item = DataManager::Items[*std::ranges::find_if(atFirst, isNew)];
            return std::pair(item.ID, item.Name());
        });
        before = Account();
        Touch("_btnShop");
        Touch("_tabs RunnerAndItem");
        // Moves one step to the right with each poll, until the wanted item can be touched.
        const auto isInSight = [&] {
            kim.Press("<Keyboard>/rightArrow");
            return kim.Reaches("_slotButton", itemName);
        };
        EXPECT_TRUE(WatchUntil(isInSight));
        Touch("_slotButton", itemName);
        Touch("_btnConfirm");
        CloseRewards();
        EXPECT_EQ(Account().Gold, before.Gold - 240);
        EXPECT_EQ(Account().OwnedDeckItems.size(), before.OwnedDeckItems.size() + 1);
        ExpectCurrenciesOnScreen();
        ASSERT_TRUE(kim.GoesToTheLobby());
    }
    {
        SCOPED_TRACE("Kim takes it along");
        Touch("_btnPowerUps");
        Touch("_btnSlot", itemName);
        Touch("_btnEquip", itemName);
        // Chooses the item to be replaced. The new one must then be at the front of the equipped
        // items.
        Touch("_btnSlot", "Bola");
        const auto isEquipped = [itemId] { return KnownAccount().EquippedDeckItemIds.front() == itemId; };
        EXPECT_TRUE(WatchUntil(isEquipped));
        ASSERT_TRUE(kim.GoesToTheLobby());
    }
    {
        SCOPED_TRACE("a mission that the race has done");
        before = Account();
        Touch("_btnTasks");
        Touch("_btnClaim", "5/5");
        CloseRewards();
        EXPECT_EQ(Account().Gold, before.Gold + 50);
        EXPECT_EQ(Account().BattlePass.PassPoints, before.BattlePass.PassPoints + 10);
        ASSERT_TRUE(kim.GoesToTheLobby());
        ExpectCurrenciesOnScreen();
    }
    {
        SCOPED_TRACE("a letter, by keys");
        before = Account();
        EXPECT_TRUE(kim.Sees("_alarmMailBox"));
        Touch("_btnMailBox");
        ASSERT_TRUE(kim.WaitsFor("_btnSlot"));
        // The first Enter opens the letter, the second one takes its content. The wait in between
        // keeps both from hitting the list.
        kim.Press("<Keyboard>/enter");
        ASSERT_TRUE(kim.WaitsFor("_txtBody"));
        kim.Press("<Keyboard>/enter");
        CloseRewards();
        EXPECT_EQ(Account().Gem, before.Gem + 30);
        ASSERT_TRUE(kim.GoesToTheLobby());
        ExpectCurrenciesOnScreen();
        EXPECT_FALSE(kim.Sees("_alarmMailBox"));
    }
    {
        SCOPED_TRACE("the first step of the pass");
        before = Account();
        Touch("_btnOpenPass");
        Touch("_btnClaimAll");
        CloseRewards();
        EXPECT_EQ(Account().Gold, before.Gold + 100);
        // Claiming must use up the offer, so the button has to disappear.
        EXPECT_FALSE(kim.Sees("_btnClaimAll"));
        ASSERT_TRUE(kim.GoesToTheLobby());
        ExpectCurrenciesOnScreen();
    }
}

}  // namespace
}  // namespace Orvanta
