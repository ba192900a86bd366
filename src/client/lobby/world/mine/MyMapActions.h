#pragma once

#include "events/EventBus.h"
#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// The player has others than before. `Latest` is the one that has come or changed; without it, one is gone.
struct MyMapsEvent {
    MapList Maps;
    std::optional<MapSlotData> Latest;
};

}  // namespace Orvanta

// What a player can do with a map of their own. Each says how it went.
namespace Orvanta::MyMapActions {

void Submit(const MapSlotData& map);
void Copy(const MapSlotData& map);
void Edit(const MapSlotData& map);
void Delete(const MapSlotData& map);

}  // namespace Orvanta::MyMapActions
