#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A label with the state of a map's publication.
class PublishMark final : public View {
public:
    void Show(const MapSlotData& map) const;  // hidden for maps that come with the game
};

}  // namespace Orvanta
