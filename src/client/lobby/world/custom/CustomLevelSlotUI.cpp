#include "data/constants/GameConfigData.h"
#include "lobby/world/cards/MapCardUI.h"
#include "lobby/world/cards/PublishMark.h"
#include "lobby/world/custom/CustomLevelInfoUI.h"
#include "lobby/world/mine/MyMapActions.h"

namespace Orvanta {

// A map in the list. If it is the player's own, its card has buttons to edit and delete it.
class CustomLevelSlotUI final : public MapCardUI {
    void OnCreated() override {
        MapCardUI::OnCreated();
        _btnEdit.Clicked().Add([this] { MyMapActions::Edit(_map); });
        _btnDelete.Clicked().Add([this] { MyMapActions::Delete(_map); });
    }
    void OnClickSlot() override { CustomLevelInfoUI::Open(_map); }

    void ApplyData(const MapSlotData& map) override {
        MapCardUI::ApplyData(map);
        _layerMine.SetActive(map.IsMyMap());
        _txtPublishStatus->Show(map);
        _btnEdit.SetActive(DataManager::IsOpen(OutGameContents::MapEditor));
        _btnDelete.SetInteractable(map.IsChangeable());
    }

    Widget _layerMine;
    Ref<PublishMark> _txtPublishStatus;
    Button _btnEdit, _btnDelete;
    BIND(_layerMine, _txtPublishStatus, _btnEdit, _btnDelete)
};
REGISTER_COMPONENT(CustomLevelSlotUI)

}  // namespace Orvanta
