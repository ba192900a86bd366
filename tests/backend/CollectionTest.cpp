/*
 * Checks what players may select, equip, unlock and use from their collection. The tests put
 * runners, skins and items straight into the account's state with the functions of the rules, then
 * make calls as a client would. TryCall tells whether a call was accepted, and the state
 * afterwards shows that a refused call has changed nothing. Some cases change the tables or add
 * unknown ids, to cover accounts that are older than the current content.
 */
#include "TestAccount.h"
#include "calls/Deck.h"
#include "calls/Emoji.h"
#include "calls/Hero.h"
#include "calls/Inventory.h"
#include "calls/Profile.h"
#include "calls/Sync.h"
#include "data/constants/SupplyConsts.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardData.h"
#include "rules/Collection.h"

namespace Orvanta::Backend {
namespace {

// Needs nothing beyond the account that the base class prepares.
class PlayerCollection : public AccountTest {};

TEST_F(PlayerCollection, RunnersAndSkinsCanBeSelectedIfThePlayerHasThem) {
    // So many cards unlock the runner right away; no call to unlock it follows.
    GiveRunnerCards(kim.State, 2, 1000);
    GiveSkin(kim.State, 202);
    GiveSkin(kim.State, 302);  // a skin for a runner whom Kim doesn't have
    // The cases build on each other. With SkinOnly, the skin is stored for its runner but the
    // selected runner stays: Kim is still "1 in 101" after the first case. The third case does the
    // same for the runner who is selected, so there the visible skin changes too. Skin 102 is
    // refused for runner 2.
    const struct {
        const char *Hero, *Skin;
        bool SkinOnly, IsAccepted;
        const char* Selected;  // the runner and skin afterwards
    } cases[] = {
        {"2", "202", true, true, "1 in 101"},
        {"2", "202", false, true, "2 in 202"},
        {"2", "201", true, true, "2 in 201"},
        {"2", "102", false, false, "2 in 201"},
        {"3", "302", false, false, "2 in 201"},
        {"1", "101", false, true, "1 in 101"},
        {"", "", false, false, "1 in 101"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} in {1}", c.Hero, c.Skin));
        Frontend::SelectHeroRequest request;
        request.set_heroid(c.Hero);
        request.set_skinid(c.Skin);
        request.set_skinonly(c.SkinOnly);
        EXPECT_EQ(kim.TryCall(Calls::Hero::SelectHero, request), c.IsAccepted);
        EXPECT_EQ(Format("{0} in {1}", kim.State.selectedheroid(), kim.State.selectedskinid()), c.Selected);
        const Commons::HeroEntry* runner = c.IsAccepted ? FindRunner(kim.State, c.Hero) : nullptr;
        // Checks that the runner remembers the skin even if another runner is selected. After a
        // refusal there is no runner to look at, and the skin is compared with itself.
        EXPECT_EQ(runner ? runner->selectedskinid() : c.Skin, c.Skin);
    }
}

TEST_F(PlayerCollection, RemovedRunnersAndItemsAreReplacedInTheSelection) {
    // Lets the backend fill in the equipped items first, since the test replaces one of them
    // below.
    kim.Call(Calls::Sync::Sync);
    constexpr int removedId = 99;
    Commons::HeroEntry runner;
    runner.set_heroid(std::to_string(removedId));
    runner.set_level(3);
    *kim.State.add_heroes() = runner;
    // Puts the unknown runner at the front, so that simply falling back to the first runner of the
    // list would fail the test.
    kim.State.mutable_heroes()->SwapElements(0, kim.State.heroes_size() - 1);
    kim.State.set_selectedheroid(runner.heroid());
    GiveItem(kim.State, removedId, 1);
    // Gives the player an item that the tables do know, next to the unknown one.
    GiveItem(kim.State, DataManager::Items.begin()->first, 1);
    const int secondItem = kim.State.equippeddeckitemids(1);
    kim.State.set_equippeddeckitemids(0, removedId);

    kim.Call(Calls::Sync::Sync);
    EXPECT_TRUE(DataManager::GetHero(std::stoi(kim.State.selectedheroid())));
    EXPECT_EQ(kim.State.equippeddeckitemids(1), secondItem) << "the other items must keep their places";
    Frontend::UpdateEquippedDeckItemsRequest deck;
    *deck.mutable_deckitemids() = kim.State.equippeddeckitemids();
    deck.mutable_deckitemids()->SwapElements(0, 1);
    // The backend accepts its own repaired selection in another order, which shows that each item
    // in it is one the player may equip.
    EXPECT_TRUE(kim.TryCall(Calls::Deck::UpdateEquippedDeckItems, deck));
}

TEST_F(PlayerCollection, RunnersCanBeUnlockedAfterTheirPriceWasLowered) {
    GiveRunnerCards(kim.State, 2, DataManager::Heroes[2].UnlockCardCost - 1);
    Frontend::UnlockHeroRequest request;
    request.set_heroid("2");
    EXPECT_FALSE(kim.TryCall(Calls::Hero::UnlockHero, request));
    // Sets the number directly, because GiveRunnerCards could unlock the runner by itself. This is
    // the state after a price was lowered: enough cards, but still locked.
    FindRunner(kim.State, "2")->set_cardcount(DataManager::Heroes[2].UnlockCardCost);
    kim.Call(Calls::Hero::UnlockHero, request);
    EXPECT_TRUE(HasUnlockedRunner(kim.State, 2));
    // The price is taken from the cards, and there were exactly as many as it cost.
    EXPECT_EQ(FindRunner(kim.State, "2")->cardcount(), 0);
}

TEST_F(PlayerCollection, IconsFlagsEmojisAndTrailsMustBeAvailable) {
    const auto tryEquipIcon = [this](const char* icon) {
        Frontend::EquipProfileIconRequest request;
        request.set_profile_icon_id(icon);
        return kim.TryCall(Calls::Profile::EquipProfileIcon, request);
    };
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    EXPECT_TRUE(tryEquipIcon(supply.ProfileIcons.front().c_str()));
    EXPECT_FALSE(tryEquipIcon("unavailable"));
    // The refused icon must not have replaced the one equipped before.
    EXPECT_EQ(kim.State.equippedprofileiconid(), supply.ProfileIcons.front());

    const auto tryEquipFlag = [this](const char* country) {
        Frontend::EquipFlagRequest request;
        request.set_flag_iso_code(country);
        return kim.TryCall(Calls::Profile::EquipFlag, request);
    };
    EXPECT_TRUE(tryEquipFlag("KR"));
    // Country codes are accepted in capital letters only.
    EXPECT_FALSE(tryEquipFlag("kr"));

    const auto trySelectEmojis = [this](std::initializer_list<int> emojis) {
        Frontend::SelectEmojisRequest request;
        for (const int id : emojis) request.add_emojiids(id);
        return kim.TryCall(Calls::Emoji::SelectEmojis, request);
    };
    const int smile = supply.Emojis.front();
    EXPECT_TRUE(trySelectEmojis({smile}));
    EXPECT_FALSE(trySelectEmojis({-1}));
    // The same emoji must not take two places. The selection keeps the single one accepted before.
    EXPECT_FALSE(trySelectEmojis({smile, smile}));
    EXPECT_EQ(kim.State.equippeemojiids_size(), 1);

    const auto trySelectTrail = [&](const std::string& trail) {
        Frontend::SelectHeroRequest request;
        // The call selects runner, skin and trail together, so the current runner and skin are
        // sent along unchanged.
        request.set_heroid(kim.State.selectedheroid());
        request.set_skinid(kim.State.selectedskinid());
        request.set_trailid(trail);
        return kim.TryCall(Calls::Hero::SelectHero, request);
    };
    EXPECT_TRUE(trySelectTrail(supply.Trails.front()));
    EXPECT_FALSE(trySelectTrail("unavailable"));
    // The trail is stored with the runner and not for the whole account.
    EXPECT_EQ(FindRunner(kim.State, kim.State.selectedheroid())->trailid(), supply.Trails.front());
}

TEST_F(PlayerCollection, ConsumablesCanBeUsedOnceEach) {
    // Works on a copy of the table, which then replaces the original with one more row.
    auto consumables = *DataManager::ConsumableData;
    ConsumableData purse;
    purse.ID = 7;
    purse.RewardIds = {"gold_100"};
    // The account already exists, so it has to receive these two when a later call finds the new
    // row.
    purse.AtStart = 2;
    consumables.Add(purse);
    DataManager::ConsumableData.Replace(consumables);
    kim.UserData().set_gold(0);
    Frontend::EquipConsumableRequest equip;
    equip.set_consumableid("7");
    kim.Call(Calls::Inventory::EquipConsumable, equip);
    Frontend::UseConsumableRequest use;
    use.set_consumableid("7");
    // Two uses at 100 gold each. The consumable stays equipped after the first use because one is
    // left, and leaves its place after the second.
    for (const int gold : {100, 200}) {
        EXPECT_EQ(kim.State.equippedconsumableids_size(), 1);
        kim.Call(Calls::Inventory::UseConsumable, use);
        EXPECT_EQ(kim.UserData().gold(), gold);
    }
    EXPECT_EQ(kim.State.equippedconsumableids_size(), 0);
    EXPECT_FALSE(kim.TryCall(Calls::Inventory::UseConsumable, use))
        << "used consumables must not be given again";
}

}  // namespace
}  // namespace Orvanta::Backend
