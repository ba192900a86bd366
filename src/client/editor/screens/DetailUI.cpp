#include "editor/screens/DetailUI.h"

#include "editor/UserLevelEditorController.h"
#include "editor/tools/DetailTool.h"

namespace Orvanta {

REGISTER_COMPONENT(DetailUI)

void DetailUI::OnCreated() {
    _btnErase.Clicked().Add([] { Editor().Detail()->Erase(); });
    _btnClear.Clicked().Add([] { Editor().Detail()->Clear(); });
    _btnDone.Clicked().Add([] { Editor().ExitDetail(); });
}

void DetailUI::Refresh() {
    const DetailTool* detail = Editor().Detail();
    Self().SetActive(detail != nullptr);
    if (!detail) return;
    _txtHelp.Set(detail->Help());
    _btnErase.SetActive(Editor().EditorMode() == UserLevelEditorMode::Path);
    _btnErase.SetInteractable(detail->CanErase());
}

}  // namespace Orvanta
