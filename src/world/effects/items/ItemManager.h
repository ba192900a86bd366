#pragma once

#include "data/items/ItemData.h"
#include "effects/items/ItemEvents.h"
#include "match/ModeType.h"
#include "objects/Component.h"

namespace Orvanta {

class Random;

// Decides which power-up a runner gets out of a box, and has the effects of those that are used appear. Part of the
// game's scene.
class ItemManager final : public Component, Listener<ItemManagerEvent> {
public:
    static int GetItemByMode(ModeType mode);  // 0 if there is none

    // None if there are no items at all.
    static const ItemData* GetItemByRank(PlayerRef player);
    static const ItemData* GetItemByRank(int numberOfPlayers, int rank, Random& random);

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const ItemManagerEvent& event) override;

    static void Acquire(const ItemManagerEvent& event);
    static void Use(const ItemManagerEvent& event);
};

}  // namespace Orvanta
