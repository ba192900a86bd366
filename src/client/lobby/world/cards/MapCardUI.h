#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A map in a list. The QML file of a derived class uses `MapCard` and adds buttons and values below the
// picture.
class MapCardUI : public View {
public:
    using Record = MapSlotData;
    virtual void ApplyData(const MapSlotData& map);

protected:
    void OnCreated() override;
    virtual void OnClickSlot() = 0;

    MapSlotData _map;

private:
    Button _btnSlot;
    Text _txtMapName, _txtMapCreator, _txtDifficulty;
    Image _imgModeIcon;
    Ref<MapThumbnailUI> _imgThumbnail;
    BIND(_btnSlot, _txtMapName, _txtMapCreator, _txtDifficulty, _imgModeIcon, _imgThumbnail)
};

// A list of maps. The QML file can choose another type of cards for the list, such as
// `property string card: "TimeAttackSlot"`.
class MapSlotListUI final : public OVScrollListUI<MapCardUI> {
    View& CreateSlot() override { return View::Create(_card, &Object()); }

    std::string _card = "MapSlotUI";
    TEMPLATE_FIELDS(_card)
};

}  // namespace Orvanta
