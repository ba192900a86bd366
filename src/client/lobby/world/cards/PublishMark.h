#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A label with the state of a map's publication.
class PublishMark final : public View {
public:
    // Hides the label if the map comes with the game and the backend's list lacks it.
    void Show(const MapSlotData& map) const;
};

}  // namespace Orvanta
