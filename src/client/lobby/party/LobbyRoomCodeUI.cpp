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
    StartListening();
    Refresh();
}

void LobbyRoomCodeUI::Refresh() const {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (!party) return;
    _roomCodeText.Set(party->GroupName);
    const size_t dash = party->MapId.find('-');
    _mapNameText.SetName(MapTitle(party->MapId.substr(0, dash), party->MapId.substr(dash + 1)));
    _mapNameText.SetActive(!party->MapId.empty());
    _anyMap.SetActive(party->MapId.empty());
    _btnChangeMap.SetActive(party->IsHost());
}

}  // namespace Orvanta
