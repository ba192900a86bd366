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

static const ItemData* RandomItem(Random& random) {
    const auto& items = *DataManager::Items;
    return items.Empty() ? nullptr : &items.begin()[random.Int(0, int(items.Size()))].second;
}

int ItemManager::GetItemByMode(ModeType mode) {
    if (HasGoal(mode)) {
        const std::vector<int>& itemIds = DataManager::GameConfig->GoalModeItemList;
        return itemIds.empty() ? 0 : RulesRandom().Pick(itemIds);
    }
    const ItemData* item = RandomItem(RulesRandom());
    return item ? item->ID : 0;
}

const ItemData* ItemManager::GetItemByRank(PlayerRef player) {
    const int agents = int(AgentManager::AllAgents().size());
    const OVHeroController* agent = AgentManager::Get(player);
    if (agents == 1 || !agent) return RandomItem(RulesRandom());
    return GetItemByRank(agents, agent->Rank, RulesRandom());
}

const ItemData* ItemManager::GetItemByRank(int numberOfPlayers, int rank, Random& random) {
    const auto* ranks = DataManager::RankBasedItems.Find(numberOfPlayers);
    const RankBasedItemsData* row = ranks ? ranks->Find(rank) : nullptr;
    if (!row || row->ItemIDs.empty()) return RandomItem(random);
    // Choose an item at random, with the percentages as weights.
    const std::vector<int>& chances = row->ItemPercentages;
    const float sum = float(std::accumulate(chances.begin(), chances.end(), 0));
    float left = sum * random.Unit();
    size_t index = 0;
    for (; index + 1 < row->ItemIDs.size() && left >= float(chances[index]); ++index)
        left -= float(chances[index]);
    return &DataManager::Items[row->ItemIDs[index]];
}

const DeckItem* ItemManager::GetDeckItem(PlayerRef player) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || deck->empty()) {
        DebugPrint::LogError("Item", "deckItems is null or empty.");
        return nullptr;
    }
    int& previousId = _dictPreviousItemID[player];
    const auto previous = std::ranges::find(*deck, previousId, &DeckItem::ItemId);
    std::vector<const DeckItem*> candidates;
    for (const DeckItem& item : *deck)
        if (deck->size() == 1 || &item != std::to_address(previous)) candidates.push_back(&item);
    const DeckItem* chosen = RulesRandom().Pick(candidates);
    previousId = chosen->ItemId;
    return chosen;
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
    using enum ItemManagerEvent::E;
    switch (event.EventType) {
        case Acquire:
        case AcquireStaticItem:
        case DebugAcquire:
            return ItemManager::Acquire(event);
        case Use:
            return ItemManager::Use(event);
        case Ready:
            return;
    }
}

// Returns the level to which the player has upgraded the item. In modes with a goal, all players have items
// of level 1, so that their times can be compared.
static int ItemLevelOf(PlayerRef player, int itemId, ModeType mode) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || HasGoal(mode)) return 1;
    const auto item = std::ranges::find(*deck, itemId, &DeckItem::ItemId);
    return item == deck->end() ? 1 : item->Level;
}

void ItemManager::Acquire(const ItemManagerEvent& event) {
    constexpr bool isReusable = false;
    const bool isSpecificItem = event.ItemID >= 1;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int id = isSpecificItem ? event.ItemID : GetItemByMode(mode);
    const int level = isSpecificItem ? event.ItemLevel : ItemLevelOf(event.PlayerRef, id, mode);
    const ItemData* item = DataManager::Items.Find(id);
    if (!item) return DebugPrint::LogError("Item", "ItemData is null. ItemId: {0}", id);
    OVHeroController* agent = AgentManager::Get(event.PlayerRef);
    if (!agent) return;
    agent->SetItem(*item, level, isReusable);
    if (event.EventType != ItemManagerEvent::E::DebugAcquire)  // it doesn't come from an item box
        RecordItem(event.PlayerRef, MissionType::AcquireItemBox, id);
}

void ItemManager::Use(const ItemManagerEvent& event) {
    const OVHeroController* agent = AgentManager::Get(event.PlayerRef);
    if (event.ItemCount < 1 || !agent) return;
    ItemObjectEvent::Trigger(event.ItemID, std::max(1, event.ItemLevel), event.PlayerRef, agent->Object());
    RecordItem(event.PlayerRef, MissionType::TotalItemUse, event.ItemID);
}

}  // namespace Orvanta
