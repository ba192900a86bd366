#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The actions for one of the player's own maps. Hidden for maps of other players.
class MyMapButtonsUI final : public View {
public:
    void ApplyData(const MapSlotData& map);

private:
    void OnCreated() override;

    MapSlotData _map;

    Button _btnSubmit, _btnCopy, _btnEdit, _btnDelete;
    BIND(_btnSubmit, _btnCopy, _btnEdit, _btnDelete)
};

}  // namespace Orvanta
