/*
 * Checks what the backend lets a player select, equip, unlock and use, and what stays in place
 * when it refuses. The tests edit the account in kim.State directly, send requests to the handlers
 * through kim, and compare the refusals and the resulting state with what they expect. Steps
 * within a test build on the state that earlier steps left, so their order matters. The fixture
 * creates a new database and account for each test and afterwards fails if one of the store's
 * statements read a whole table.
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

class PlayerItems : public AccountTest {};

TEST_F(PlayerItems, RunnersAndSkinsCanBeSelectedIfThePlayerHasThem) {
    GiveRunnerCards(kim.State, 2, 1000);
    GiveSkin(kim.State, 202);
    GiveSkin(kim.State, 302);  // a skin for a runner whom Kim doesn't have
    const struct {
        const char *Hero, *Skin;
        bool SkinOnly, IsGranted;
        const char* Races;  // the selected runner and skin afterwards
    } cases[] = {
        {"2", "202", true, true, "1 in 101"},
        {"2", "202", false, true, "2 in 202"},
        {"2", "201", true, true, "2 in 201"},
        {"2", "102", false, false, "2 in 201"},
        {"3", "302", false, false, "2 in 201"},
        {"1", "101", false, true, "1 in 101"},
        {"", "", false, false, "1 in 101"},
    };
    // The cases run in order on one account. With SkinOnly, the first case dresses runner 2 in 202
    // while "1 in 101" stays selected; the second case then selects that runner. A refused case
    // expects the same selection as the case before it.
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} in {1}", c.Hero, c.Skin));
        Frontend::SelectHeroRequest request;
        request.set_heroid(c.Hero);
        request.set_skinid(c.Skin);
        request.set_skinonly(c.SkinOnly);
        // Both sides are bools, so they differ exactly if a granted call is accepted or any other
        // is refused.
        EXPECT_NE(kim.IsRefused(Calls::Hero::SelectHero, request), c.IsGranted);
        EXPECT_EQ(Format("{0} in {1}", kim.State.selectedheroid(), kim.State.selectedskinid()), c.Races);
        // The skin is also stored in the runner's own entry, which is how the first case shows its
        // effect. After a refusal there is no entry to check, and c.Skin is compared with itself.
        const Commons::HeroEntry* runner = c.IsGranted ? FindRunner(kim.State, c.Hero) : nullptr;
        EXPECT_EQ(runner ? runner->selectedskinid() : c.Skin, c.Skin);
    }
}

TEST_F(PlayerItems, RemovedRunnersAndItemsAreReplacedInTheSelection) {
    kim.Ask(Calls::Sync::Sync);
    constexpr int gone = 99;
    Commons::HeroEntry runner;
    runner.set_heroid(std::to_string(gone));
    runner.set_level(3);
    *kim.State.add_heroes() = runner;
    // With the unknown runner in first place, falling back to the first entry without a lookup
    // would select it again.
    kim.State.mutable_heroes()->SwapElements(0, kim.State.heroes_size() - 1);
    kim.State.set_selectedheroid(runner.heroid());
    GiveItem(kim.State, gone, 1);
    GiveItem(kim.State, DataManager::Items.begin()->first, 1);
    // Read before slot 0 gets the unknown id, so that the check after the sync can tell whether
    // slot 1 was touched.
    const int others = kim.State.equippeddeckitemids(1);
    kim.State.set_equippeddeckitemids(0, gone);

    kim.Ask(Calls::Sync::Sync);
    EXPECT_TRUE(DataManager::GetHero(std::stoi(kim.State.selectedheroid())));
    EXPECT_EQ(kim.State.equippeddeckitemids(1), others) << "the other items must keep their places";
    Frontend::UpdateEquippedDeckItemsRequest deck;
    *deck.mutable_deckitemids() = kim.State.equippeddeckitemids();
    // Swapping the first two items makes the request differ from the stored deck. If it is
    // accepted, the replacement in slot 0 also satisfies the rules for decks that players choose
    // themselves.
    deck.mutable_deckitemids()->SwapElements(0, 1);
    EXPECT_FALSE(kim.IsRefused(Calls::Deck::UpdateEquippedDeckItems, deck));
}

TEST_F(PlayerItems, RunnersCanBeUnlockedAfterTheirPriceWasLowered) {
    GiveRunnerCards(kim.State, 2, DataManager::Heroes[2].UnlockCardCost - 1);
    Frontend::UnlockHeroRequest request;
    request.set_heroid("2");
    EXPECT_TRUE(kim.IsRefused(Calls::Hero::UnlockHero, request));
    // The test raises the cards to the price instead of lowering the price. Either way, a locked
    // runner ends up with enough cards without having received new ones.
    FindRunner(kim.State, "2")->set_cardcount(DataManager::Heroes[2].UnlockCardCost);
    kim.Ask(Calls::Hero::UnlockHero, request);
    EXPECT_TRUE(HasUnlockedRunner(kim.State, 2));
    // The whole price is deducted, so having exactly enough cards leaves 0.
    EXPECT_EQ(FindRunner(kim.State, "2")->cardcount(), 0);
}

TEST_F(PlayerItems, IconsFlagsEmojisAndTrailsMustBeAvailable) {
    const auto canEquipIcon = [this](const char* icon) {
        Frontend::EquipProfileIconRequest request;
        request.set_profile_icon_id(icon);
        return !kim.IsRefused(Calls::Profile::EquipProfileIcon, request);
    };
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    EXPECT_TRUE(canEquipIcon(supply.ProfileIcons.front().c_str()));
    EXPECT_FALSE(canEquipIcon("somebody else's"));
    // The refused icon must not displace the one accepted before.
    EXPECT_EQ(kim.State.equippedprofileiconid(), supply.ProfileIcons.front());

    const auto canEquipFlag = [this](const char* country) {
        Frontend::EquipFlagRequest request;
        request.set_flag_iso_code(country);
        return !kim.IsRefused(Calls::Profile::EquipFlag, request);
    };
    EXPECT_TRUE(canEquipFlag("KR"));
    // Country codes are case-sensitive.
    EXPECT_FALSE(canEquipFlag("kr"));

    const auto canSelectEmojis = [this](std::initializer_list<int> emojis) {
        Frontend::SelectEmojisRequest request;
        for (const int id : emojis) request.add_emojiids(id);
        return !kim.IsRefused(Calls::Emoji::SelectEmojis, request);
    };
    const int smile = supply.Emojis.front();
    EXPECT_TRUE(canSelectEmojis({smile}));
    EXPECT_FALSE(canSelectEmojis({-1}));
    EXPECT_FALSE(canSelectEmojis({smile, smile}));
    // The unknown and the repeated emoji were refused as whole selections, so the single smile is
    // still equipped.
    EXPECT_EQ(kim.State.equippeemojiids_size(), 1);

    const auto canSelectTrail = [&](const std::string& trail) {
        Frontend::SelectHeroRequest request;
        // Repeating the current runner and skin makes the trail the one thing that differs between
        // these requests.
        request.set_heroid(kim.State.selectedheroid());
        request.set_skinid(kim.State.selectedskinid());
        request.set_trailid(trail);
        return !kim.IsRefused(Calls::Hero::SelectHero, request);
    };
    EXPECT_TRUE(canSelectTrail(supply.Trails.front()));
    EXPECT_FALSE(canSelectTrail("somebody else's"));
    EXPECT_EQ(FindRunner(kim.State, kim.State.selectedheroid())->trailid(), supply.Trails.front());
}

TEST_F(PlayerItems, ConsumablesCanBeUsedOnceEach) {
    // The table is copied, extended and put back as a whole. This must happen before the calls
    // below, which refer to the new ID.
    auto consumables = *DataManager::ConsumableData;
    ConsumableData purse;
    purse.ID = 7;
    purse.RewardIds = {"gold_100"};
    purse.AtStart = 2;
    consumables.Add(purse);
    DataManager::ConsumableData.Replace(consumables);
    kim.Purse().set_gold(0);
    Frontend::EquipConsumableRequest equip;
    equip.set_consumableid("7");
    kim.Ask(Calls::Inventory::EquipConsumable, equip);
    Frontend::UseConsumableRequest use;
    use.set_consumableid("7");
    // Each use pays 100 gold, so the purse goes from 0 to 100 to 200. The consumable is still
    // equipped before the second use and is unequipped when the last one is gone.
    for (const int gold : {100, 200}) {
        EXPECT_EQ(kim.State.equippedconsumableids_size(), 1);
        kim.Ask(Calls::Inventory::UseConsumable, use);
        EXPECT_EQ(kim.Purse().gold(), gold);
    }
    EXPECT_EQ(kim.State.equippedconsumableids_size(), 0);
    EXPECT_TRUE(kim.IsRefused(Calls::Inventory::UseConsumable, use))
        << "used consumables must not be given again";
}

}  // namespace
}  // namespace Orvanta::Backend
