#pragma once

#include "lobby/world/MapSlotData.h"

// What a player can do with a map that he has built. He is told how it went.
namespace Orvanta::MyMapActions {

void Submit(const MapSlotData& map);
void Copy(const MapSlotData& map);
void Edit(const MapSlotData& map);
void Delete(const MapSlotData& map);

}  // namespace Orvanta::MyMapActions
