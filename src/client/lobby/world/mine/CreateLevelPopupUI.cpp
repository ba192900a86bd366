#include "lobby/world/mine/CreateLevelPopupUI.h"

#include "hosted/Analytics.h"
#include "lobby/world/mine/EnterEditor.h"
#include "lobby/world/mine/UnsavedMaps.h"
#include "online/EditorFiles.h"

namespace Orvanta {

REGISTER_COMPONENT(CreateLevelPopupUI)

void CreateLevelPopupUI::OnCreated() {
    _btnConfirm.Clicked().Add([] { Analytics::LogEvent("ov_user_level_create"); });
    LevelNamePopupUIBase::OnCreated();
}

Task<> CreateLevelPopupUI::OnConfirmed(std::string mapName) {
    return EnterEditor(NewMap(mapName), !EditorFiles::HasDraft(mapName));
}

}  // namespace Orvanta
