/*
 * Changes what a player owns and has equipped: the skins, trails and levels of runners, the deck,
 * and the upgrade cards of items. Each handler looks up the entry in the account's state, throws a
 * Refusal if a condition isn't met, and otherwise changes that entry in place. The responses stay
 * empty, so success is the only answer. A CallHandler object after each handler ties it to its
 * call, and BackendServer looks handlers up by the path of the call. Prices and limits come from
 * the tables in DataManager.
 */
#include "rules/Collection.h"

#include <set>

#include "calls/Deck.h"
#include "calls/Hero.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "rules/Payment.h"
#include "rules/Room.h"
#include "rules/SaturatingAdd.h"
#include "rules/people/PartyEvents.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// A runner's default skin counts as owned even if `ownedskinids` doesn't list it. A runner without
// a row in the hero table has no default skin, so only the list counts then.
bool OwnsSkin(const Commons::HeroEntry& runner, const std::string& skinId) {
    const HeroData* hero = DataManager::GetHero(std::stoi(runner.heroid()));
    const bool isDefaultSkin = hero && skinId == std::to_string(hero->DefaultSkin);
    return isDefaultSkin || std::ranges::count(runner.ownedskinids(), skinId) > 0;
}

// Sets the skin and trail of a runner, which the protocol calls a hero. Also selects the runner for races,
// unless `skinOnly` is set.
void SelectHero(Account& account, const Frontend::SelectHeroRequest& request, Frontend::SelectHeroResponse&) {
    Commons::UserState& state = account.State;
    Commons::HeroEntry* runner = FindUnlockedRunner(state, request.heroid());
    if (!runner) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this runner");
    if (!OwnsSkin(*runner, request.skinid()))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this skin");
    const std::string& trailId = request.trailid();
    // An empty trail id keeps the runner's current trail. The trail is checked before the first
    // change, so a refused request leaves the account as it was.
    if (!trailId.empty()) {
        if (!std::ranges::count(state.ownedtrails(), trailId, &Commons::TrailEntry::contentid))
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this trail");
        runner->set_trailid(trailId);
    }
    runner->set_selectedskinid(request.skinid());
    // Must come before the comparison below. For a newly selected runner, the ids match only once
    // this is set. Otherwise, the account would keep the skin of the previous runner.
    if (!request.skinonly()) state.set_selectedheroid(request.heroid());
    // Each runner has a selected skin. That of the selected runner is also stored in the account itself.
    if (state.selectedheroid() == request.heroid()) state.set_selectedskinid(request.skinid());
    const std::string& partyId = state.currentgroupid();
    // Comes after all changes, so that the event is made from an account that already has the new
    // selection.
    if (!partyId.empty()) SendToParty(account, MemberEvent(account, partyId, account.Id()));
}
const CallHandler selectHero(Calls::Hero::SelectHero, SelectHero);

// Unlocks a runner if the player has enough cards. Usually, GiveRunnerCards has done that already when it
// added the last card. This call is needed only if the runner's price has dropped since then.
void UnlockHero(Account& account, const Frontend::UnlockHeroRequest& request, Frontend::UnlockHeroResponse&) {
    const Commons::HeroEntry* runner = FindRunner(account.State, request.heroid());
    constexpr int noCards = 0;  // adds none, but unlocks the runner if there are enough
    if (runner) GiveRunnerCards(account.State, std::stoi(runner->heroid()), noCards);
    // Reads the outcome from the runner itself, because the result of GiveRunnerCards isn't used.
    // A runner that was unlocked earlier passes too, so a repeated call succeeds.
    if (!runner || !IsUnlocked(*runner))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has too few of the runner's cards");
}
const CallHandler unlockHero(Calls::Hero::UnlockHero, UnlockHero);

// Replaces the whole deck at once, in the order of the request. Single slots can't be changed.
void UpdateEquippedDeckItems(Account& account, const Frontend::UpdateEquippedDeckItemsRequest& request,
    Frontend::UpdateEquippedDeckItemsResponse&) {
    const auto& itemIds = request.deckitemids();
    const int deckSize = account.State.equippeddeckitemids_size();  // never changes
    const bool isFull = itemIds.size() == deckSize;
    // A set drops duplicates, so it is smaller than the list if an item occurs twice: the ids 7,
    // 7, 8, 9 give a set of 3 for a list of 4, and the deck is refused.
    const bool areDifferent = std::set(itemIds.begin(), itemIds.end()).size() == size_t(itemIds.size());
    const auto isUsable = [&account](int id) { return CanUseItem(account.State, id); };
    if (!isFull || !areDifferent || !std::all_of(itemIds.begin(), itemIds.end(), isUsable))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
            "a deck must be full, and its items must be different ones that the player has and may use");
    *account.State.mutable_equippeddeckitemids() = itemIds;
}
const CallHandler updateEquippedDeckItems(Calls::Deck::UpdateEquippedDeckItems, UpdateEquippedDeckItems);

// Since this never returns, the callers can use the pointer or iterator that they have just
// checked.
[[noreturn]] void RejectUpgrade() {
    throw Refusal(
        grpc::StatusCode::FAILED_PRECONDITION, "this has no next level, or the player doesn't have it");
}

// Raises a runner by one level for SuperCoin. The runner must be unlocked and playable.
void UpgradeHero(
    Account& account, const Frontend::UpgradeHeroRequest& request, Frontend::UpgradeHeroResponse&) {
    Commons::HeroEntry* runner = FindUnlockedRunner(account.State, request.heroid());
    if (!runner) RejectUpgrade();
    const int id = std::stoi(runner->heroid());
    const auto& levels = DataManager::HeroesLevelData[id];
    // The next level only needs to exist; the price is in the row of the current one. From level 3
    // to 4, row 4 must be there, and the player pays the UpgradeCost of row 3.
    const bool hasNextLevel = levels.Contains(runner->level() + 1);
    if (!DataManager::Heroes[id].Playable || !hasNextLevel) RejectUpgrade();
    Pay(account.State, CurrencyType::SuperCoin, levels[runner->level()].UpgradeCost);
    runner->set_level(runner->level() + 1);
    // Needs the new level, so it comes after set_level.
    UpdatePerformance(account.State, account.Now);
}
const CallHandler upgradeHero(Calls::Hero::UpgradeHero, UpgradeHero);

// Raises an item by one level, which costs both cards of this item and gold.
void UpgradeDeckItem(
    Account& account, const Frontend::UpgradeDeckItemRequest& request, Frontend::UpgradeDeckItemResponse&) {
    auto& owned = *account.State.mutable_owneddeckitems();
    const auto item = std::ranges::find(owned, request.deckitemid(), &Commons::DeckItemEntry::deckitemid);
    if (item == owned.end()) RejectUpgrade();
    const RarityType rarity = DataManager::Items[item->deckitemid()].RarityType;
    // The costs depend on the rarity and the current level. An item at its highest level has no
    // row here, which is how the end is recognised.
    const ItemUpgradeData* upgrade = DataManager::ItemUpgradeData[rarity].Find(item->level());
    if (!upgrade) RejectUpgrade();
    if (item->count() < upgrade->CardCost)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has too few of these cards");
    Pay(account.State, CurrencyType::Gold, upgrade->GoldCost);
    // Only the price is taken, and spare cards stay: with 12 cards and a CardCost of 10, 2 are
    // left for the next level.
    item->set_count(item->count() - upgrade->CardCost);
    item->set_level(item->level() + 1);
}
const CallHandler upgradeDeckItem(Calls::Deck::UpgradeDeckItem, UpgradeDeckItem);

// Exchanges upgrade cards of items for gold. The player keeps the items themselves.
void DismantleDeckItem(Account& account, const Frontend::DismantleDeckItemRequest& request,
    Frontend::DismantleDeckItemResponse&) {
    Commons::UserData& userData = *account.State.mutable_userdata();
    auto& owned = *account.State.mutable_owneddeckitems();
    // Entries are applied one after another, so an item listed twice is checked against what the
    // first entry left. With 5 cards, two entries of 3 fail at the second one, because only 2 are
    // left.
    for (const Frontend::DismantleDeckEntry& entry : request.dismantlingdeckitems()) {
        const auto item = std::ranges::find(owned, entry.deckitemid(), &Commons::DeckItemEntry::deckitemid);
        const bool hasEnoughCards = item != owned.end() && item->count() >= entry.count();
        // A negative count would pass the comparison above, and would then add cards and take
        // gold.
        if (entry.count() <= 0 || !hasEnoughCards)
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has too few of these cards");
        const RarityType rarity = DataManager::Items[item->deckitemid()].RarityType;
        // 64 bits wide, because the product below can exceed an int: 50,000 cards at 50,000 gold
        // each are 2.5 billion.
        const int64_t goldPerCard = DataManager::DismantleData[rarity].Gold;
        item->set_count(item->count() - entry.count());
        userData.set_gold(SaturatingAdd(userData.gold(), goldPerCard * entry.count()));
    }
}
const CallHandler dismantleDeckItem(Calls::Deck::DismantleDeckItem, DismantleDeckItem);

}  // namespace
}  // namespace Orvanta::Backend
