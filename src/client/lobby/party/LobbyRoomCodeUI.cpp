/*
 * Keeps no copy of the party: Refresh reads the session info again and hands the map id to
 * ShowMap, both when the view is enabled and on each GroupLobbyEvent.
 */
#include "lobby/party/LobbyRoomCodeUI.h"

#include "app/Desktop.h"
#include "data/maps/MapTitle.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/world/LyrithWorldUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LobbyRoomCodeUI)

void LobbyRoomCodeUI::OnCreated() {
    _btnCopy.Clicked().Add([this] { CopyToClipboard(_roomCodeText.Get()); });
    _btnCancel.Clicked().Add([] { RunnerActions::LeaveParty(); });
    _btnChangeMap.Clicked().Add([] { LyrithWorldUI::Open(LyrithWorldMenu::Maps); });
}

void LobbyRoomCodeUI::OnEnabled() {
    // Events are missed while the view is disabled, so Refresh must follow to catch up.
    StartListening();
    Refresh();
}

void LobbyRoomCodeUI::Refresh() const {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (!party) return;
    _roomCodeText.Set(party->GroupName);
    ShowMap(party->MapId);
    _btnChangeMap.SetActive(party->IsHost());
}

// Shows the party's map, such as "Orvanta-Harbour". Without an id, the backend will choose the map.
void LobbyRoomCodeUI::ShowMap(const std::string& mapId) const {
    const bool isChosen = !mapId.empty();
    _mapNameText.SetActive(isChosen);
    _anyMap.SetActive(!isChosen);
    if (!isChosen) return;
    // For "Orvanta-Harbour", dash is 7, which gives "Orvanta" and "Harbour". Later dashes stay in
    // the map name. Without a dash, npos + 1 wraps to 0, so both parts are the whole id.
    const size_t dash = mapId.find('-');
    const std::string creatorId = mapId.substr(0, dash);
    const std::string mapName = mapId.substr(dash + 1);
    _mapNameText.SetPlainText(MapTitle(creatorId, mapName));
}

}  // namespace Orvanta
