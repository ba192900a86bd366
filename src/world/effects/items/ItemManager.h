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

// Decides which power-up a runner gets out of a box, and has the effects of those that are used appear. Part of the
// game's scene.
class ItemManager final : public Component, Listeners<ItemManagerEvent, GamePhaseChangedEvent> {
public:
    static inline const PerGame<Ref<ItemManager>> Instance;

    static int GetItemByMode(ModeType mode);  // 0 if there is none

    // None if there are no items at all.
    static const ItemData* GetItemByRank(PlayerRef player);
    static const ItemData* GetItemByRank(int numberOfPlayers, int rank, Random& random);

    // Out of the player's deck, but not the same one twice in a row. None if there is no deck.
    const DeckItem* GetDeckItem(PlayerRef player);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const ItemManagerEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;

    static void Acquire(const ItemManagerEvent& event);
    static void Use(const ItemManagerEvent& event);

    std::map<PlayerRef, int> _dictPreviousItemID;  // what came out of their decks last in this round
};

}  // namespace Orvanta
