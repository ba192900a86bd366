/*
 * Opens the leaderboard window first and then fills it with the map's name and runs, because the
 * widgets are reached through the screen that OpenUI returns.
 */
#include "lobby/world/LobbyLeaderboardUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LobbyLeaderboardUI)

void LobbyLeaderboardUI::Open(const commons::MapEntry& map) {
    const LobbyLeaderboardUI* screen = UIManager::Instance().OpenUI<LobbyLeaderboardUI>();
    if (!screen) return;
    screen->_txtMapName.SetName(map.mapname());
    screen->_board->Show(map);
}

void LobbyLeaderboardUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<LobbyLeaderboardUI>(); });
}

}  // namespace Orvanta
