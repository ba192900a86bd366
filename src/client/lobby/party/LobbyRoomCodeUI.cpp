#include "lobby/party/LobbyRoomCodeUI.h"

#include "app/Desktop.h"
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
    _mapNameText.Set(party->MapId.substr(party->MapId.find('-') + 1));
    _mapNameText.SetActive(!party->MapId.empty());
    _mapSelecting.SetActive(party->MapId.empty());
    _btnChangeMap.SetActive(party->IsHost());
}

}  // namespace Orvanta
