#include "lobby/world/mine/MyMapButtonsUI.h"

#include "data/constants/GameConfigData.h"
#include "lobby/world/mine/MyMapActions.h"
#include "online/EditorFiles.h"

namespace Orvanta {

REGISTER_COMPONENT(MyMapButtonsUI)

void MyMapButtonsUI::OnCreated() {
    _btnSubmit.Clicked().Add([this] { MyMapActions::Submit(_map); });
    _btnCopy.Clicked().Add([this] { MyMapActions::Copy(_map); });
    _btnEdit.Clicked().Add([this] { MyMapActions::Edit(_map); });
    _btnDelete.Clicked().Add([this] { MyMapActions::Delete(_map); });
}

void MyMapButtonsUI::ApplyData(const MapSlotData& map) {
    _map = map;
    const bool canBeSubmitted = map.PublishStatus() == LevelPublishStatus::Created;
    Self().SetActive(map.IsMyMap() && DataManager::IsOpen(OutGameContents::MapEditor));
    _btnSubmit.SetInteractable(canBeSubmitted);
    _btnCopy.SetInteractable(!map.IsUnsaved());
    // A published map can't be changed. But if it has a draft, the player can open the draft and save it as
    // another map.
    _btnEdit.SetInteractable(map.IsChangeable() || EditorFiles::HasDraft(map.Entry.mapname()));
    _btnDelete.SetInteractable(map.IsChangeable());
    if (canBeSubmitted)
        Self().Play("ShowSubmitHint");
    else
        Self().Stop("ShowSubmitHint");
}

}  // namespace Orvanta
