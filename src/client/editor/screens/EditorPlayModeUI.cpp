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

// Shows this screen outside of UIManager's stack, because screens on the stack would pause the test play.
Task<> EditorPlayModeUI::Open() {
    Editor().SetPlayMode(/*isPlaying=*/true);
    UIManager::Instance().CloseUI<UserLevelEditorUI>();
    UIManager::Instance().GetUI<EditorPlayModeUI>()->Self().SetActive(true);
    Controls->Show();
    co_return;  // makes this function a coroutine, so that its errors end up in the task
}

void EditorPlayModeUI::Close() {
    Controls->Hide();
    Self().SetActive(false);
    Editor().SetPlayMode(/*isPlaying=*/false);
    UIManager::Instance().OpenUI<UserLevelEditorUI>();
}

bool EditorPlayModeUI::HandleBackKey() {
    Close();
    return true;
}

}  // namespace Orvanta
