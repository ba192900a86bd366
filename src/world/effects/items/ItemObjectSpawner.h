#pragma once

#include "effects/items/ItemEvents.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Puts into the race what a used item does. There is one in each session.
class ItemObjectSpawner final : public NetworkBehaviour, Listener<ItemObjectEvent> {
private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const ItemObjectEvent& event) override;
};

}  // namespace Orvanta
