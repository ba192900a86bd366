#pragma once

#include <map>

#include "core/GameInstance.h"
#include "data/items/ItemData.h"
#include "data/modes/ModeType.h"
#include "effects/items/ItemEvents.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "objects/Component.h"

namespace Orvanta {

class Random;
struct DeckItem;

// Chooses the items that runners get from item boxes, and requests the effects of the items that they use.
// Belongs to the scenes in which runners race.
class ItemManager final : public Component, Listeners<ItemManagerEvent, GamePhaseChangedEvent> {
public:
    static inline PerGameInstance<Ref<ItemManager>> Instance;

    // Returns the id of a random item for this mode, or 0 if the tables have none.
    static int GetItemByMode(ModeType mode);

    // Return a random item. The table RankBasedItems defines how likely each item is at the player's rank.
    // Null if there are no items. Not used yet, because item boxes use GetItemByMode.
    static const ItemData* GetItemByRank(PlayerRef player);
    static const ItemData* GetItemByRank(int numberOfPlayers, int rank, Random& random);

    // Returns a random item from the player's deck. If the deck has several items, the result differs from
    // the previous one. Null if the deck is empty. Not used yet.
    const DeckItem* GetDeckItem(PlayerRef player);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const ItemManagerEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;

    static void Acquire(const ItemManagerEvent& event);
    static void Use(const ItemManagerEvent& event);

    // The id of the item that GetDeckItem last returned for each player in this round.
    std::map<PlayerRef, int> _dictPreviousItemID;
};

}  // namespace Orvanta
