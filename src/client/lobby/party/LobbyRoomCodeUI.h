#pragma once

#include "events/EventBus.h"
#include "online/GroupSessionManager.h"
#include "screens/Screen.h"

namespace Orvanta {

// The code by which others come into the party, and where it races.
class LobbyRoomCodeUI final : public View, Listener<GroupLobbyEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void Refresh() const;

    Text _roomCodeText, _mapNameText;
    Widget _anyMap;
    Button _btnCopy, _btnCancel, _btnChangeMap;
    BIND(_roomCodeText, _mapNameText, _anyMap, _btnCopy, _btnCancel, _btnChangeMap)
};

}  // namespace Orvanta
