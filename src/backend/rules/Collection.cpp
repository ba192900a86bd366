/*
 * Reads and changes the runners, skins, items and cosmetics stored in an account, using the game's
 * tables for prices, default skins and required levels. Rewards enter through the Give functions,
 * which create a missing entry or add to an existing one, while the lookups search the account's
 * lists from the start. Runner and skin ids are numbers in the tables but strings in the account,
 * so they are converted on the way. The starter content step can be repeated on the same account:
 * it adds what is missing, then replaces a selected runner or equipped items that have left the
 * tables.
 */
#include "rules/Collection.h"

#include <google/protobuf/repeated_field.h>

#include "data/constants/SupplyConsts.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemCards.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardData.h"
#include "foundations/Numbers.h"

namespace Orvanta::Backend {

namespace {

// A new entry has no level yet, so the runner stays locked until a caller sets one. It already
// owns and wears its default skin, so that a skin is ready when the runner is unlocked.
commons::HeroEntry& FindOrAddRunner(commons::UserState& state, int heroId) {
    const std::string id = std::to_string(heroId);
    if (commons::HeroEntry* existing = FindRunner(state, id)) return *existing;
    const std::string skin = std::to_string(DataManager::Heroes[heroId].DefaultSkin);
    commons::HeroEntry& entry = *state.add_heroes();
    entry.set_heroid(id);
    entry.add_ownedskinids(skin);
    entry.set_selectedskinid(skin);
    return entry;
}

}  // namespace

commons::HeroEntry* FindRunner(commons::UserState& state, std::string_view heroId) {
    for (commons::HeroEntry& entry : *state.mutable_heroes())
        if (entry.heroid() == heroId) return &entry;
    return nullptr;
}

const commons::HeroEntry* FindRunner(const commons::UserState& state, std::string_view heroId) {
    for (const commons::HeroEntry& entry : state.heroes())
        if (entry.heroid() == heroId) return &entry;
    return nullptr;
}

commons::HeroEntry* FindUnlockedRunner(commons::UserState& state, std::string_view heroId) {
    commons::HeroEntry* runner = FindRunner(state, heroId);
    return runner && IsUnlocked(*runner) ? runner : nullptr;
}

bool HasUnlockedRunner(const commons::UserState& state, int heroId) {
    const std::string id = std::to_string(heroId);
    return std::ranges::any_of(
        state.heroes(), [&id](const auto& runner) { return runner.heroid() == id && IsUnlocked(runner); });
}

// Copies the entries in the order of the deck, not in the order in which they are owned. An
// equipped id without an owned item is skipped, so the result can be shorter than the deck.
google::protobuf::RepeatedPtrField<commons::DeckItemEntry> EquippedItems(const commons::UserState& state) {
    google::protobuf::RepeatedPtrField<commons::DeckItemEntry> deck;
    for (const int id : state.equippeddeckitemids())
        for (const commons::DeckItemEntry& item : state.owneddeckitems())
            if (item.deckitemid() == id) *deck.Add() = item;
    return deck;
}

bool HasItem(const commons::UserState& state, int itemId) {
    const auto& owned = state.owneddeckitems();
    return std::any_of(owned.begin(), owned.end(),
        [itemId](const commons::DeckItemEntry& item) { return item.deckitemid() == itemId; });
}

bool HasAllCards(const commons::UserState& state, int itemId) {
    const auto item = std::ranges::find(state.owneddeckitems(), itemId, &commons::DeckItemEntry::deckitemid);
    return item != state.owneddeckitems().end() &&
           item->count() >= CardsToHighestLevel(itemId, item->level());
}

// An owned item that has left the table can't be used. ReplaceRemovedItems relies on this to avoid
// equipping another removed item.
bool CanUseItem(const commons::UserState& state, int itemId) {
    const ItemData* item = DataManager::Items.Find(itemId);
    return item && HasItem(state, itemId) && item->UnlockAccountLevel <= state.userdata().accountlevel();
}

void GiveRunnerCards(commons::UserState& state, int heroId, int count) {
    commons::HeroEntry& runner = FindOrAddRunner(state, heroId);
    const int unlockCost = DataManager::Heroes[heroId].UnlockCardCost;
    runner.set_cardcount(runner.cardcount() + count);
    // Cards of an unlocked runner just pile up. Without this check, the price would be taken again
    // and the level set back to 1.
    if (IsUnlocked(runner) || runner.cardcount() < unlockCost) return;
    // Only the price is used up. With a price of 10, a player who has 8 cards and gets 5 unlocks
    // the runner and keeps 3.
    runner.set_cardcount(runner.cardcount() - unlockCost);
    runner.set_level(1);
}

bool HasSkin(const commons::UserState& state, int skinId) {
    const std::string id = std::to_string(skinId);
    for (const commons::HeroEntry& runner : state.heroes())
        if (std::ranges::count(runner.ownedskinids(), id)) return true;
    return false;
}

void GiveSkin(commons::UserState& state, int skinId) {
    if (HasSkin(state, skinId)) return;
    FindOrAddRunner(state, DataManager::SkinData[skinId].HeroId).add_ownedskinids(std::to_string(skinId));
}

void GiveItem(commons::UserState& state, int itemId, int count) {
    // For an item that the player already has, the whole count becomes cards. Three copies of a
    // new item give the item at level 1 and 2 cards.
    for (commons::DeckItemEntry& item : *state.mutable_owneddeckitems())
        if (item.deckitemid() == itemId) return item.set_count(item.count() + count);
    commons::DeckItemEntry& item = *state.add_owneddeckitems();
    item.set_deckitemid(itemId);
    item.set_level(1);
    item.set_count(count - 1);  // the first one is the item itself
}

static void GiveConsumables(commons::UserState& state) {
    auto& inventory = *state.mutable_consumableinventory();
    for (const auto& [number, row] : DataManager::ConsumableData) {
        const std::string id = std::to_string(number);
        // An entry whose count has dropped to 0 still exists, so used-up consumables aren't
        // refilled at the next load.
        if (std::ranges::count(inventory, id, &commons::ConsumableEntry::consumableid)) continue;
        commons::ConsumableEntry& entry = *inventory.Add();
        entry.set_consumableid(id);
        entry.set_count(row.AtStart);
    }
}

static void GiveProfileItems(commons::UserState& state) {
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    // Icons and backgrounds are stored as ids, but emojis and trails as protobuf messages that contain the
    // id.
    const auto addId = [](auto& ownedIds, const std::string& id) {
        if (!std::ranges::count(ownedIds, id)) *ownedIds.Add() = id;
    };
    const auto addEntry = [](auto& owned, const std::string& id) {
        const auto idOf = [](const auto& entry) { return entry.contentid(); };
        if (!std::ranges::count(owned, id, idOf)) owned.Add()->set_contentid(id);
    };
    for (const std::string& id : supply.ProfileIcons) addId(*state.mutable_ownedprofileiconids(), id);
    for (const std::string& id : supply.ProfileBackgrounds)
        addId(*state.mutable_ownedprofilebackgroundids(), id);
    for (const int id : supply.Emojis) addEntry(*state.mutable_ownedemojis(), std::to_string(id));
    for (const std::string& id : supply.Trails) addEntry(*state.mutable_ownedtrails(), id);
}

static bool ExistsInTable(const commons::HeroEntry& runner) {
    // An id that isn't a number is looked up as 0.
    return DataManager::GetHero(ParseNumber<int>(runner.heroid()).value_or(0));
}

// Selects another runner if the game no longer has the selected one.
static void ReplaceRemovedRunner(commons::UserState& state) {
    const commons::HeroEntry* selected = FindRunner(state, state.selectedheroid());
    if (selected && ExistsInTable(*selected)) return;
    const auto canRace = [](const commons::HeroEntry& runner) {
        return IsUnlocked(runner) && ExistsInTable(runner);
    };
    const auto replacement = std::ranges::find_if(state.heroes(), canRace);
    if (replacement == state.heroes().end()) return;
    // The skin has to change together with the runner, because each runner has its own skins.
    state.set_selectedheroid(replacement->heroid());
    state.set_selectedskinid(replacement->selectedskinid());
}

// Replaces the equipped items that the game no longer has.
static void ReplaceRemovedItems(commons::UserState& state) {
    auto& deck = *state.mutable_equippeddeckitemids();
    const auto isRemoved = [](int id) { return !DataManager::Items.Find(id); };
    for (const commons::DeckItemEntry& candidate : state.owneddeckitems()) {
        // Searched again for each candidate, because the previous one may have filled a gap. If
        // the candidates run out first, the remaining removed ids stay in the deck.
        const auto removed = std::ranges::find_if(deck, isRemoved);
        if (removed == deck.end()) return;
        const int id = candidate.deckitemid();
        // Overwrites the id in place, so the other items keep their positions. If 99 was removed
        // from the deck 3, 99, 5 and the player owns 3, 5 and a usable 7, then 3 and 5 are passed
        // over as already equipped, and the deck becomes 3, 7, 5.
        if (CanUseItem(state, id) && !std::ranges::count(deck, id)) *removed = id;
    }
}

static void UnlockFreeRunners(commons::UserState& state) {
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const bool isFree = hero.UnlockCardCost == 0;
        if (!isFree) continue;
        commons::HeroEntry& runner = FindOrAddRunner(state, hero.ID);
        // A free runner may already have a locked entry, for example from a skin. GiveRunnerCards
        // unlocks runners only when cards arrive, so that entry needs its level here. Higher
        // levels are left alone.
        if (!IsUnlocked(runner)) runner.set_level(1);
    }
}

// The order matters: free runners are unlocked before a replacement for the selected runner is
// sought, and starter items are added before removed ones are replaced, so that both searches can
// choose from them.
void GiveMissingStarterContent(commons::UserState& state) {
    GiveConsumables(state);
    GiveProfileItems(state);
    UnlockFreeRunners(state);
    ReplaceRemovedRunner(state);

    const auto& firstItems = *DataManager::BasicUserData;
    // Without the check for ownership, GiveItem would add another card of each starter item at
    // every load.
    for (const int id : firstItems.StartingDeckItemIds)
        if (!HasItem(state, id)) GiveItem(state, id, /*count=*/1);
    ReplaceRemovedItems(state);
    auto& deck = *state.mutable_equippeddeckitemids();
    // Only an empty deck gets the default items, so a deck that the player has put together is
    // kept.
    if (deck.empty()) deck.Add(firstItems.EquippedDeckItemIds.begin(), firstItems.EquippedDeckItemIds.end());
}

}  // namespace Orvanta::Backend
