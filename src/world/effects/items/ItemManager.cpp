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

static const ItemData* AnyItem(Random& random) {
    const auto& items = *DataManager::Items;
    return items.Empty() ? nullptr : &items.begin()[random.Int(0, int(items.Size()))].second;
}

int ItemManager::GetItemByMode(ModeType mode) {
    if (HasGoal(mode)) {
        const std::vector<int>& given = DataManager::GameConfig->GoalModeItemList;
        return given.empty() ? 0 : RulesRandom().Pick(given);
    }
    const ItemData* item = AnyItem(RulesRandom());
    return item ? item->ID : 0;
}

const ItemData* ItemManager::GetItemByRank(PlayerRef player) {
    const int agents = int(AgentManager::AllAgents().size());
    const OVHeroController* agent = AgentManager::Get(player);
    if (agents == 1 || !agent) return AnyItem(RulesRandom());
    return GetItemByRank(agents, agent->Rank, RulesRandom());
}

const ItemData* ItemManager::GetItemByRank(int numberOfPlayers, int rank, Random& random) {
    const auto* ranks = DataManager::RankBasedItems.Find(numberOfPlayers);
    const RankBasedItemsData* row = ranks ? ranks->Find(rank) : nullptr;
    if (!row || row->ItemIDs.empty()) return AnyItem(random);
    const std::vector<int>& chances = row->ItemPercentages;
    float drawn = float(std::accumulate(chances.begin(), chances.end(), 0)) * random.Unit();
    size_t picked = 0;
    while (picked + 1 < row->ItemIDs.size() && drawn >= float(chances[picked]))
        drawn -= float(chances[picked++]);
    return &DataManager::Items[row->ItemIDs[picked]];
}

const DeckItem* ItemManager::GetDeckItem(PlayerRef player) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || deck->empty()) {
        DebugPrint::LogError("Item", "deckItems is null or empty.");
        return nullptr;
    }
    int& previous = _dictPreviousItemID[player];
    const auto last = std::ranges::find(*deck, previous, &DeckItem::ItemId);
    std::vector<const DeckItem*> left;
    for (const DeckItem& item : *deck)
        if (deck->size() == 1 || &item != std::to_address(last)) left.push_back(&item);
    const DeckItem* drawn = RulesRandom().Pick(left);
    previous = drawn->ItemId;
    return drawn;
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

static void Record(PlayerRef player, MissionType mission, int itemId) {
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
static int LevelFor(PlayerRef player, int itemId, ModeType mode) {
    const std::vector<DeckItem>* deck = DeckManager::Instance().GetPlayerDeckItems(player);
    if (!deck || HasGoal(mode)) return 1;
    const auto own = std::ranges::find(*deck, itemId, &DeckItem::ItemId);
    return own == deck->end() ? 1 : own->Level;
}

void ItemManager::Acquire(const ItemManagerEvent& event) {
    const bool isGiven = event.ItemID >= 1;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int id = isGiven ? event.ItemID : GetItemByMode(mode);
    const int level = isGiven ? event.ItemLevel : LevelFor(event.PlayerRef, id, mode);
    const ItemData* item = DataManager::Items.Find(id);
    if (!item) return DebugPrint::LogError("Item", "ItemData is null. ItemId: {0}", id);
    OVHeroController* agent = AgentManager::Get(event.PlayerRef);
    if (!agent) return;
    agent->SetItem(*item, level, false);
    if (event.EventType != ItemManagerEvent::E::DebugAcquire)  // it doesn't come from an item box
        Record(event.PlayerRef, MissionType::AcquireItemBox, id);
}

void ItemManager::Use(const ItemManagerEvent& event) {
    const OVHeroController* agent = AgentManager::Get(event.PlayerRef);
    if (event.ItemCount < 1 || !agent) return;
    ItemObjectEvent::Trigger(event.ItemID, std::max(1, event.ItemLevel), event.PlayerRef, agent->Object());
    Record(event.PlayerRef, MissionType::TotalItemUse, event.ItemID);
}

}  // namespace Orvanta
