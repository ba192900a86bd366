#pragma once

#include "effects/items/ItemEvents.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Spawns the effects of items that are used. There is one spawner in each session.
class ItemObjectSpawner final : public NetworkBehaviour, Listener<ItemObjectEvent> {
private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const ItemObjectEvent& event) override;
};

}  // namespace Orvanta
