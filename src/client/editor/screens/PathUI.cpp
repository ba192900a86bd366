/*
 * Forwards the buttons to the editor and its path tool, whose presence decides at each Refresh
 * whether the panel is visible.
 */
#include "editor/screens/PathUI.h"

#include "editor/UserLevelEditorController.h"
#include "editor/tools/PathTool.h"

namespace Orvanta {

REGISTER_COMPONENT(PathUI)

void PathUI::OnCreated() {
    _btnDeleteNode.Clicked().Add([] { Editor().Path()->DeleteNode(); });
    _btnClearPath.Clicked().Add([] { Editor().Path()->ClearPath(); });
    _btnExitPathMode.Clicked().Add([] { Editor().ExitPathMode(); });
}

void PathUI::Refresh() {
    const PathTool* path = Editor().Path();
    Self().SetActive(path != nullptr);
    // Without a tool the panel is already hidden, and HasNode can't be asked.
    if (path) _btnDeleteNode.SetInteractable(path->HasNode());
}

}  // namespace Orvanta
