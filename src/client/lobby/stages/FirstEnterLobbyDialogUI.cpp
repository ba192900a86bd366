/*
 * A click on the button closes this dialog first and then opens StageThemeSelectUI, so the dialog
 * doesn't stay open behind it.
 */
#include "lobby/stages/FirstEnterLobbyDialogUI.h"

#include "lobby/stages/StageThemeSelectUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(FirstEnterLobbyDialogUI)

void FirstEnterLobbyDialogUI::OnCreated() {
    _btnStages.Clicked().Add([] {
        UIManager::Instance().CloseUI<FirstEnterLobbyDialogUI>();
        UIManager::Instance().OpenUI<StageThemeSelectUI>();
    });
}

}  // namespace Orvanta
