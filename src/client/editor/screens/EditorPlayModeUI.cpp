#include "editor/screens/EditorPlayModeUI.h"

#include "editor/UserLevelEditorController.h"
#include "editor/screens/UserLevelEditorUI.h"
#include "interfaces/Controls.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorPlayModeUI)

void EditorPlayModeUI::OnCreated() {
    _btnClose.Clicked().Add(*this, &EditorPlayModeUI::Close);
}

// Starts the test play. Shows this screen outside of UIManager's stack, because screens on the stack would
// pause the test play.
Task<> EditorPlayModeUI::Open() {
    try {
        Editor().SetPlayMode(true);
    } catch (...) {
        Editor().SetPlayMode(false);
        throw;
    }
    UIManager::Instance().CloseUI<UserLevelEditorUI>();
    UIManager::Instance().GetUI<EditorPlayModeUI>()->Self().SetActive(true);
    Controls->Show();
    co_return;
}

void EditorPlayModeUI::Close() {
    Controls->Hide();
    Self().SetActive(false);
    Editor().SetPlayMode(false);
    UIManager::Instance().OpenUI<UserLevelEditorUI>();
}

bool EditorPlayModeUI::HandleBackKey() {
    Close();
    return true;
}

}  // namespace Orvanta
