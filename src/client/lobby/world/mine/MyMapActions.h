#pragma once

#include "events/EventBus.h"
#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Posted when the list of the player's own maps has changed. `ChangedMap` is the map that was added or
// changed, or null if a map was deleted.
struct MyMapsEvent {
    MapList Maps;
    std::optional<MapSlotData> ChangedMap;
};

}  // namespace Orvanta

// What players can do with their own maps. If an action fails, a popup says so.
namespace Orvanta::MyMapActions {

void Submit(const MapSlotData& map);
void Copy(const MapSlotData& map);
void Edit(const MapSlotData& map);
void Delete(const MapSlotData& map);

}  // namespace Orvanta::MyMapActions
