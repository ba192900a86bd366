#pragma once

#include "events/EventBus.h"
#include "online/GroupSessionManager.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows the code with which other players join the party, and the map that the host has chosen.
class LobbyRoomCodeUI final : public View, Listener<GroupLobbyEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void Refresh() const;
    void ShowMap(const std::string& mapId) const;

    Text _roomCodeText, _mapNameText;
    Widget _anyMap;  // says that the host hasn't chosen a map
    Button _btnCopy, _btnCancel, _btnChangeMap;
    BIND(_roomCodeText, _mapNameText, _anyMap, _btnCopy, _btnCancel, _btnChangeMap)
};

}  // namespace Orvanta
