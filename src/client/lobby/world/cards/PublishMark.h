#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// How far a map is on its way to other players.
class PublishMark final : public View {
public:
    void Show(const MapSlotData& map) const;  // hidden on maps that came with the game
};

}  // namespace Orvanta
