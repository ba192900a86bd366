/*
 * Opens the editor under the confirmed name, with either an empty map or the existing draft.
 */
#include "lobby/world/mine/CreateLevelPopupUI.h"

#include "hosted/Analytics.h"
#include "lobby/world/mine/EnterEditor.h"
#include "lobby/world/mine/UnsavedMaps.h"
#include "online/EditorFiles.h"

namespace Orvanta {

REGISTER_COMPONENT(CreateLevelPopupUI)

void CreateLevelPopupUI::OnCreated() {
    // Logs each click, even if the name then turns out to be taken.
    _btnConfirm.Clicked().Add([] { Analytics::LogEvent("ov_user_level_create"); });
    LevelNamePopupUIBase::OnCreated();
}

Task<> CreateLevelPopupUI::OnConfirmed(std::string mapName) {
    const bool isNew = !EditorFiles::HasDraft(mapName);
    return EnterEditor(NewMap(mapName), isNew);
}

}  // namespace Orvanta
