/*
 * Connects the buttons to the editor's current detail tool, and shows the panel only while Refresh
 * finds such a tool.
 */
#include "editor/screens/DetailUI.h"

#include "editor/UserLevelEditorController.h"
#include "editor/tools/DetailTool.h"

namespace Orvanta {

REGISTER_COMPONENT(DetailUI)

void DetailUI::OnCreated() {
    _btnErase.Clicked().Add([] { Editor().CurrentDetailTool()->Erase(); });
    _btnClear.Clicked().Add([] { Editor().CurrentDetailTool()->Clear(); });
    _btnDone.Clicked().Add([] { Editor().ExitDetail(); });
}

void DetailUI::Refresh() {
    const DetailTool* detail = Editor().CurrentDetailTool();
    Self().SetActive(detail != nullptr);
    if (!detail) return;
    _txtHelp.Set(detail->Help());
    // Outside Path mode the button is hidden; in Path mode it stays visible, but can't be pressed
    // while CanErase is false.
    _btnErase.SetActive(Editor().EditorMode() == UserLevelEditorMode::Path);
    _btnErase.SetInteractable(detail->CanErase());
}

}  // namespace Orvanta
