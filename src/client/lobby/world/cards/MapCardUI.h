#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A map in a list. Its file begins with `MapCard`, and has below the picture what else there is to see and to press.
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

// Any of them: `property string card: "TimeAttackSlot"` in its file says which.
class MapSlotListUI final : public OVScrollListUI<MapCardUI> {
    View& CreateSlot() override { return View::Create(_card, &Object()); }

    std::string _card = "MapSlotUI";
    TEMPLATE_FIELDS(_card)
};

}  // namespace Orvanta
