/*
 * Gives each slot its position in the list as card index when the screen opens; slots without a
 * card hide themselves.
 */
#include "lobby/modes/GameModeSelectionUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GameModeSelectionUI)

void GameModeSelectionUI::OnCreated() {
    _btnBack.Clicked().Add([] { UIManager::Instance().CloseUI<GameModeSelectionUI>(); });
}

Task<> GameModeSelectionUI::OnOpen() {
    for (int i = 0; i < int(_slotUis.size()); ++i) _slotUis[size_t(i)]->Set(i);
    return {};
}

}  // namespace Orvanta
