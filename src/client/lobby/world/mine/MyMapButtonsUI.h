#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// What the player can do with a map of their own; not there if it is somebody else's.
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
