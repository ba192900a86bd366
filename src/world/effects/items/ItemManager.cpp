/*
 * Turns item events into items that runners hold and effects that appear. An ItemManagerEvent
 * reaches OnEvent, which passes acquisitions to Acquire and uses to Use. Acquire settles an id and
 * a level and puts the item on the runner's controller; Use posts an ItemObjectEvent, which asks
 * for the effects. Picking by rank or from the deck is separate from this path. Only the deck pick
 * keeps state: the previous item of each player, forgotten at each countdown.
 */
#include "effects/items/ItemManager.h"

#include <algorithm>
#include <numeric>

#include "core/Random.h"
#include "data/constants/GameConfigData.h"
#include "foundations/DebugPrint.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/records/GamePlayDataManager.h"
#include "simulation/deck/DeckManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(ItemManager)

// Returns null if the table of items is empty.
static const ItemData* RandomItem(Random& random) {
    const auto& items = *DataManager::Items;
    if (items.Empty()) return nullptr;
    // The upper bound has to be exclusive, because an index equal to Size() would lie past the
    // last item.
    const int index = random.Int(0, int(items.Size()));
    return &items.begin()[index].second;
}

// Returns a random index below `count`. `weights` contains how likely each index is.
static size_t PickWeightedIndex(const std::vector<int>& weights, size_t count, Random& random) {
    const float sum = float(std::accumulate(weights.begin(), weights.end(), 0));
    float remaining = sum * random.Unit();
    size_t index = 0;
    // The last index takes whatever remains, so rounding can't push the result out of range.
    // Because of >=, a weight of 0 is passed over unless it is the last; if all weights are 0, the
    // last index is returned.
    while (index + 1 < count && remaining >= float(weights[index])) {
        remaining -= float(weights[index]);
        ++index;
    }
    return index;
}

int ItemManager::GetItemByMode(ModeType mode) {
    // An empty goal list gives 0 and doesn't fall back to the whole item table.
    if (HasGoal(mode)) {
        const std::vector<int>& itemIds = DataManager::GameConfig->GoalModeItemList;
        return itemIds.empty() ? 0 : RulesRandom().Pick(itemIds);
    }
    const ItemData* item = RandomItem(RulesRandom());
    return item ? item->ID : 0;
}

const ItemData* ItemManager::GetItemByRank(PlayerRef player) {
    const int runnerCount = int(AgentManager::AllAgents().size());
    const OVHeroController* runner = AgentManager::Get(player);
    // A lone runner has no one to be ranked against, so the rank table isn't consulted.
    if (runnerCount == 1 || !runner) return RandomItem(RulesRandom());
    return GetItemByRank(runnerCount, runner->Rank, RulesRandom());
}

const ItemData* ItemManager::GetItemByRank(int numberOfPlayers, int rank, Random& random) {
    // The table is keyed first by the number of players, then by rank. If either has no entry, all
    // items are equally likely.
    const auto* ranks = DataManager::RankBasedItems.Find(numberOfPlayers);
    const RankBasedItemsData* row = ranks ? ranks->Find(rank) : nullptr;
    if (!row || row->ItemIDs.empty()) return RandomItem(random);
    const size_t index = PickWeightedIndex(row->ItemPercentages, row->ItemIDs.size(), random);
    return &DataManager::Items[row->ItemIDs[index]];
}

// Returns a random item of the deck. If the deck has other items, the previous one is excluded.
static const DeckItem* PickOtherItem(const std::vector<DeckItem>& deck, int previousItemId) {
    const auto previousItem = std::ranges::find(deck, previousItemId, &DeckItem::ItemId);
    std::vector<const DeckItem*> candidates;
    // For a deck of items 4, 7 and 9 with 7 as the previous one, the candidates are 4 and 9.
    // Without the size check, a deck of one item would leave none to pick from.
    for (auto item = deck.begin(); item != deck.end(); ++item)
        if (item != previousItem || deck.size() == 1) candidates.push_back(&*item);
    return RulesRandom().Pick(candidates);
}

// Picks another item on each call, if the deck has several.
const DeckItem* ItemManager::GetDeckItem(PlayerRef player) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || deck->empty()) {
        DebugPrint::LogError("Item", "deckItems is null or empty.");
        return nullptr;
    }
    // This is a reference into the map, so the assignment below stores the new item for the next
    // call.
    int& previousItemId = _dictPreviousItemID[player];  // 0 if there is none
    const DeckItem* item = PickOtherItem(*deck, previousItemId);
    previousItemId = item->ItemId;
    return item;
}

// ------------------------------------------------------------------------------------------- events

void ItemManager::OnEnabled() {
    StartListening();
}

void ItemManager::OnDisabled() {
    StopListening();
}

void ItemManager::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Countdown) _dictPreviousItemID.clear();
}

static void RecordItem(PlayerRef player, MissionType mission, int itemId) {
    GamePlayDataManager::Instance().UpdateGamePlayData(
        player, mission, {MissionMeasureType::Count, 1, {{MissionPropertyType::Item, itemId}}});
}

void ItemManager::OnEvent(const ItemManagerEvent& event) {
    using E = ItemManagerEvent::E;
    switch (event.EventType) {
        case E::Acquire:
        case E::AcquireStaticItem:
        case E::DebugAcquire:
            return Acquire(event);
        case E::Use:
            return Use(event);
        case E::Ready:  // only concerns other listeners
            return;
    }
}

// Returns the level to which the player has upgraded the item. In modes with a goal, this is always 1, so
// that the times of all players can be compared.
static int ItemLevelOf(PlayerRef player, int itemId, ModeType mode) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || HasGoal(mode)) return 1;
    const auto item = std::ranges::find(*deck, itemId, &DeckItem::ItemId);
    // A random item needn't be in the player's deck; it then has level 1.
    return item == deck->end() ? 1 : item->Level;
}

// Gives the player the item that the event names, or else a random one.
void ItemManager::Acquire(const ItemManagerEvent& event) {
    // The id decides this, not the event type. Events posted without an id carry None, which is
    // -1, and so lead to a random item.
    const bool isSpecificItem = event.ItemID >= 1;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int id = isSpecificItem ? event.ItemID : GetItemByMode(mode);
    const int level = isSpecificItem ? event.ItemLevel : ItemLevelOf(event.PlayerRef, id, mode);
    const ItemData* item = DataManager::Items.Find(id);
    if (!item) return DebugPrint::LogError("Item", "ItemData is null. ItemId: {0}", id);
    OVHeroController* runner = AgentManager::Get(event.PlayerRef);
    if (!runner) return;
    constexpr bool isReusable = false;
    runner->SetItem(*item, level, isReusable);
    const bool isForTest = event.EventType == ItemManagerEvent::E::DebugAcquire;
    if (!isForTest) RecordItem(event.PlayerRef, MissionType::AcquireItemBox, id);
}

void ItemManager::Use(const ItemManagerEvent& event) {
    const OVHeroController* runner = AgentManager::Get(event.PlayerRef);
    // This also drops events that leave ItemCount at None.
    if (event.ItemCount < 1 || !runner) return;
    // The count isn't lowered here; ItemObjectSpawner does that once an effect has spawned.
    ItemObjectEvent::Trigger(event.ItemID, std::max(1, event.ItemLevel), event.PlayerRef, runner->Object());
    RecordItem(event.PlayerRef, MissionType::TotalItemUse, event.ItemID);
}

}  // namespace Orvanta
