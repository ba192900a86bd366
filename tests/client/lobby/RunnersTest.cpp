/*
 * Tests the runners screen and the wardrobe: previewing, selecting, dressing, upgrading and
 * buying. The fixture keeps one account state that serves as the backend's storage; a handler
 * changes it under a lock and sends all of it back, and the client's known account follows. Tests
 * therefore click, wait until that account or the screen changes, and then check the log of
 * selections or the product bought. Tables of products and account levels are replaced directly,
 * without a handler.
 */
#include <mutex>

#include "calls/Hero.h"
#include "data/heroes/HeroLevelData.h"
#include "data/progression/AccountLevelData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/lockerroom/LockerRoomDetailUI.h"
#include "lobby/lockerroom/LockerRoomUI.h"
#include "lobby/runners/RunnerUpgradeUI.h"
#include "lobby/runners/RunnersUI.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

// Kim has the runner Zivor with the harbour skin, the runner Dozavi, and some cards of Reru.
class RunnersScreen : public Lobby {
protected:
    RunnersScreen() {
        state = KimWithGold(2000);
        // Pays for one upgrade and leaves 20 coins, which the upgrade test then finds too few for
        // a second.
        state.mutable_userdata()->set_supercoin(upgradeCost + 20);
        state.mutable_userdata()->set_gem(10'000);
        Commons::HeroEntry& zivor = *state.mutable_heroes(0);
        zivor.add_ownedskinids("201");
        zivor.add_ownedskinids("202");
        zivor.set_selectedskinid("202");
        AddRunner("1", 1, "101");
        // Level 0 means that Kim has an entry for the runner but doesn't own it. The purchase
        // handler reaches this entry by its index 2, after Zivor and Dozavi, so the order of these
        // calls matters.
        AddRunner("4", 0, "401");
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) { return Respond(response); });
        // A request with skinonly changes the skin and leaves the selected runner alone. Accepted
        // requests are logged, with an exclamation mark for skinonly: "2 in 201! " means that
        // Zivor got skin 201 without being selected.
        backend.On(Calls::Hero::SelectHero, [this](auto&, auto& request, auto& response) {
            return Respond(response, [&] {
                choices += Format(
                    "{0} in {1}{2} ", request.heroid(), request.skinid(), request.skinonly() ? "!" : "");
                if (!request.skinonly()) state.set_selectedheroid(request.heroid());
                for (Commons::HeroEntry& hero : *state.mutable_heroes())
                    if (hero.heroid() == request.heroid()) hero.set_selectedskinid(request.skinid());
            });
        });
        backend.On(Calls::Hero::UpgradeHero, [this](auto&, auto& request, auto& response) {
            return Respond(response, [&] {
                for (Commons::HeroEntry& hero : *state.mutable_heroes())
                    if (hero.heroid() == request.heroid()) hero.set_level(hero.level() + 1);
                state.mutable_userdata()->set_supercoin(state.userdata().supercoin() - upgradeCost);
            });
        });
        backend.On(Calls::Shop::Purchase, [this](auto&, auto& request, auto& response) {
            return Respond(response, [&] {
                boughtProductId = request.productid();
                state.mutable_heroes(2)->set_level(1);
            });
        });
    }

    void OpenRunners() {
        Enter();
        EXPECT_TRUE(Item("_alarmRunners")) << "the lobby should mark the available upgrade";
        Click("_btnRunners");
        ASSERT_TRUE(IsOpen<RunnersUI>());
    }
    // The index follows the order in which GetAll returns the slots: 0 is Dozavi, 1 is Zivor and 3
    // is Reru.
    static void SelectSlot(size_t index) {
        const auto slots = UIManager::Instance().GetUI<RunnersUI>()->Object().GetAll<RunnerSlot>();
        SimulatedFinger::Mouse().Click(Widget(*slots.at(index)->Object().FindBelow("_btnSlot")));
        RunFrames(2);
    }
    template <class Screen>
    static bool IsOpen() {
        return UIManager::Instance().IsOpenedUI<Screen>();
    }
    // Reads the asset of the model in the lobby's gallery, so it tells which runner and skin are
    // really on show, whatever the labels of the screen say. The lobby scene must be loaded.
    static std::string ShownModel() {
        return LoadedScenes()
            .Find("Lobby")
            ->Find("Gallery")
            ->FindBelow("Runner")
            ->GetInChildren<Visual>()
            ->Asset();
    }

    // The cost for runner 2, Zivor, at level 3. The initializer runs before the constructor's
    // body, which computes Kim's coins from it.
    const int upgradeCost = int(DataManager::HeroesLevelData[2][3].UpgradeCost);
    std::atomic<bool> rejectsCalls = false;
    std::string choices;

private:
    void AddRunner(const char* id, int level, const char* skin) {
        Commons::HeroEntry& runner = *state.add_heroes();
        runner.set_heroid(id);
        runner.set_level(level);
        runner.add_ownedskinids(skin);
        runner.set_selectedskinid(skin);
    }
    // The handlers of this fixture all answer through here. A rejected call returns before the
    // change runs, so neither the state nor the log of choices is touched. An accepted one copies
    // the state after the change, so the client sees the result at once.
    template <class Response>
    grpc::Status Respond(
        Response& response, const std::function<void()>& change = [] {}) {
        const std::scoped_lock lock(mutex);
        if (rejectsCalls) return {grpc::StatusCode::FAILED_PRECONDITION, "not today"};
        change();
        *response.mutable_userstate() = state;
        return grpc::Status::OK;
    }

    std::mutex mutex;
    Commons::UserState state;
};

// The player should know which runners are account level rewards before buying one.
TEST_F(RunnersScreen, ShowsAtWhichAccountLevelRunnersJoin) {
    // Edits a copy and puts it in place before the screen opens. Reru is then the reward of level
    // 5 and Zivor that of level 6, but Zivor's slot stays unmarked because Kim has this runner
    // already.
    auto levels = *DataManager::AccountLevelData;
    levels.Clear();
    levels.Add({.TaskId = "level_5", .AccountLevel = 5, .RewardIds = {"runner_reru"}});
    levels.Add({.TaskId = "level_6", .AccountLevel = 6, .RewardIds = {"runner_zivor"}});
    DataManager::AccountLevelData.Replace(levels);
    OpenRunners();
    std::string shown;
    for (const RunnerSlot* slot : UIManager::Instance().GetUI<RunnersUI>()->Object().GetAll<RunnerSlot>())
        shown += Text(*slot->Object().FindBelow("_unlockLevelText")).Get() + "/";
    EXPECT_EQ(shown, "///Joins at level 5/////")
        << "only Reru should be marked, as a level reward that Kim doesn't have";
}

TEST_F(RunnersScreen, ShowsACurrencyOnlyForCostsInMoney) {
    OpenRunners();  // the shop sells no runners, so those that Kim doesn't have cost cards
    std::string currencies;
    for (const RunnerSlot* slot : UIManager::Instance().GetUI<RunnersUI>()->Object().GetAll<RunnerSlot>())
        currencies += Widget(*slot->Object().FindBelow("_currencyIcon")).ActiveSelf() ? "x" : "-";
    // Slots 0 and 1 are Kim's own runners, whose upgrades cost coins; the other six show no icon.
    EXPECT_EQ(currencies, "xx------");
}

TEST_F(RunnersScreen, PreviewsATouchedRunnerAndRacesWithTheSelectedOne) {
    OpenRunners();
    EXPECT_EQ(Reads("_heroName"), "Zivor");
    EXPECT_FALSE(Item("_btnRunnersSelect").Interactable())
        << "the selected runner shouldn't be selectable again";
    SelectSlot(0);
    EXPECT_EQ(ShownModel(), "Dozavi");
    EXPECT_EQ(choices, "") << "a preview shouldn't select the runner";

    rejectsCalls = true;
    Click("_btnRunnersSelect");
    RunUntil([] { return IsOpen<AnnouncementUI>(); });
    EXPECT_TRUE(IsOpen<RunnersUI>());
    EXPECT_EQ(KnownAccount().SelectedHeroId, 2);
    RunFrames(70);  // the close button is disabled at first
    Click("_closeBtn");

    rejectsCalls = false;
    Click("_btnRunnersSelect");
    RunUntil([] { return !IsOpen<RunnersUI>(); });
    // There is one entry, since the rejected attempt never reached the log.
    EXPECT_EQ(choices, "1 in 101 ");
    EXPECT_EQ(KnownAccount().SelectedHeroId, 1);

    Click("_btnRunners");
    SelectSlot(1);
    Click("_btnRunnersBack");
    EXPECT_EQ(ShownModel(), "Dozavi") << "the selected runner should be shown, not the last preview";
}

TEST_F(RunnersScreen, PutsOnOwnedSkinsAndPreviewsOthers) {
    OpenRunners();
    const auto clickSkin = [](size_t index) {
        const auto slots = UIManager::Instance().GetUI<RunnersUI>()->Object().GetAll<SkinSlotUI>();
        SimulatedFinger::Mouse().Click(Widget(*slots.at(index)->Object().FindBelow("_btnSkin")));
        RunFrames(2);
    };
    // Zivor starts in skin 202, so the first slot, 201, is a real change. The test waits for the
    // model because the new one isn't there right after the click.
    clickSkin(0);
    RunUntil([] { return ShownModel() == DataManager::SkinData[201].LobbyAssetPath; });
    EXPECT_EQ(KnownAccount().GetHeroEquippedSkin(2), 201);
    SelectSlot(0);
    clickSkin(1);
    EXPECT_TRUE(IsOpen<SkinPreviewPopupUI>()) << "a skin that Kim doesn't have should be previewed";
}

TEST_F(RunnersScreen, ListsAllSkinsInTheWardrobe) {
    // Enter replaces the products by what the backend sends, so they are copied before it and put
    // back afterwards.
    const auto products = *DataManager::Products;
    Enter();
    DataManager::Products.Replace(products);
    Click("_btnShop");
    Click("_btnLockerRoom");
    ASSERT_TRUE(IsOpen<LockerRoomUI>());
    const auto slots = [] {
        return UIManager::Instance().GetUI<LockerRoomUI>()->Object().GetAll<LockerRoomSkinSlotUI>();
    };
    const auto countVisible = [&] {
        return std::ranges::count_if(slots(), [](auto* each) { return each->Self().ActiveSelf(); });
    };
    EXPECT_EQ(countVisible(), 4) << "all skins of Zivor should be listed";
    Click("_tierToggles Common");
    EXPECT_EQ(countVisible(), 3);
    // Common is still on, so these three clicks complete the set of tiers one by one.
    for (const char* tier : {"_tierToggles Rare", "_tierToggles Epic", "_tierToggles Legendary"}) Click(tier);
    EXPECT_EQ(countVisible(), 4) << "all skins should be listed if no or all tiers are selected";

    SimulatedFinger::Mouse().Click(Widget(*slots().front()->Object().FindBelow("_btnSkin")));
    RunFrames(2);
    ASSERT_TRUE(IsOpen<LockerRoomDetailUI>());
    EXPECT_EQ(choices, "") << "a preview shouldn't put the skin on";
    Click("_btnWear");
    RunUntil([] { return KnownAccount().GetHeroEquippedSkin(2) == 201; });
    RunFrames(2);
    EXPECT_TRUE(Item("_wornLabel"));
    EXPECT_EQ(choices, "2 in 201! ");

    const auto others =
        UIManager::Instance().GetUI<LockerRoomDetailUI>()->Object().GetAll<LockerRoomSkinSlotUI>();
    // The third skin, 203, isn't among Kim's. The buy button only opens a question, so no product
    // may have reached the backend before the confirmation.
    SimulatedFinger::Mouse().Click(Widget(*others.at(2)->Object().FindBelow("_btnSkin")));
    RunFrames(2);
    Click("_btnBuy");
    EXPECT_EQ(boughtProductId, "");
    Click("_btnConfirm");
    RunUntil([this] { return !boughtProductId.empty(); });
    EXPECT_EQ(boughtProductId, DataManager::SkinData[203].ProductID);
    // The loading window has to be gone before the escape key is pressed, which should close the
    // details and leave the wardrobe beneath them open.
    RunUntil([] { return !IsOpen<CommonLoadingUI>(); });
    Press("<Keyboard>/escape");
    EXPECT_FALSE(IsOpen<LockerRoomDetailUI>());
    EXPECT_TRUE(IsOpen<LockerRoomUI>());
}

TEST_F(RunnersScreen, UpgradesRunnersForSuperCoins) {
    OpenRunners();
    EXPECT_TRUE(Item("_rankUpMark"));
    Click("_btnRankUp");
    EXPECT_EQ(Reads("_levelText"), "Level 3");
    Click("_btnUpgrade");
    RunUntil([] { return Reads("_levelText") == "Level 4"; });
    // Kim had upgradeCost + 20 coins, and the backend has taken upgradeCost.
    EXPECT_EQ(Reads("_costText").substr(0, 3), "20/");
    const Widget life(*UIManager::Instance().GetUI<RunnerUpgradeUI>()->Object().FindBelow("_life"));
    EXPECT_NE(life.Setting("shown"), life.Setting("value")) << "the value should be counted up";

    RunFrames(30);
    Click("_btnUpgrade");
    ASSERT_TRUE(IsOpen<CommonDialogUI>()) << "without enough coins, a dialog should offer the shop";
    Click("_btnConfirm");
    RunFrames(10);
    EXPECT_TRUE(IsOpen<ShopUI>());
    EXPECT_FALSE(IsOpen<RunnerUpgradeUI>());
}

TEST_F(RunnersScreen, SellsRunnersInTheirDefaultSkin) {
    Enter();
    auto products = *DataManager::Products;  // Enter has loaded an empty catalogue
    products.Add(
        {.ProductId = "runner_reru", .NameKey = "hero_reru_name", .Price = 2500, .BuyLimitCount = 1});
    DataManager::Products.Replace(products);
    Click("_btnRunners");
    SelectSlot(3);
    EXPECT_FALSE(Item("_btnRankUp"));
    Click("_btnRunnersSelect");
    ASSERT_TRUE(IsOpen<SkinPreviewPopupUI>());
    EXPECT_TRUE(Item("_inpurchasableLayer")) << "the price should be marked as too high";
    Click("_btnBuy");
    ASSERT_TRUE(IsOpen<CommonDialogUI>());
    Click("_btnCancel");

    // Changing the copy has no effect until Replace. At 1500, Kim's 2000 gold is enough, where
    // 2500 was too much. The popup is closed and opened again for the new price.
    products.Find("runner_reru")->Price = 1500;
    DataManager::Products.Replace(products);
    Click("_btnClose");
    Click("_btnRunnersSelect");
    Click("_btnBuy");
    RunUntil([] { return KnownAccount().OwnsHero(4); });
    RunUntil([] { return !IsOpen<SkinPreviewPopupUI>(); });
    EXPECT_EQ(boughtProductId, "runner_reru");
}

}  // namespace
}  // namespace Orvanta
