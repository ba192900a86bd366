#include "lobby/world/mine/MyMapButtonsUI.h"

#include "data/constants/GameConfigData.h"
#include "lobby/world/mine/MyMapActions.h"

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
    const std::optional<LevelPublishStatus> status = map.PublishStatus();
    const bool isNew = status == LevelPublishStatus::Created;
    const bool isOpen =
        isNew || status == LevelPublishStatus::Submitted || status == LevelPublishStatus::Rejected;
    Self().SetActive(map.IsMyMap() && DataManager::IsOpen(OutGameContents::MapEditor));
    _btnSubmit.SetInteractable(isNew);
    _btnEdit.SetInteractable(isOpen);  // others run on the rest
    _btnDelete.SetInteractable(isOpen);
    if (isNew)
        Self().Play("AnnounceSubmit");
    else
        Self().Stop("AnnounceSubmit");
}

}  // namespace Orvanta
