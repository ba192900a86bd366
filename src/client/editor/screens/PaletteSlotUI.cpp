#include "editor/screens/PaletteSlotUI.h"

#include "editor/screens/InteractionOverviewUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PaletteSlotUI)
REGISTER_COMPONENT(PaletteListUI)
REGISTER_COMPONENT(RecentButtonSlot)
REGISTER_COMPONENT(RecentListUI)

void PaletteSlotUI::OnCreated() {
    _button.Clicked().Add([this] {
        const PaletteSlotData data = _data;  // a copy, because Take updates the list
        data.Take(data.What);
    });
    _btnInfo.Clicked().Add([this] { InteractionOverviewUI::Open(_data.What); });
    Self().When("Hovered", [this] { _data.Look(_data.What); });
}

void PaletteSlotUI::ApplyData(const PaletteSlotData& data) {
    _data = data;
    _icon.Set(AtlasManager::GetSprite(data.What.IconPath()));
    _name.Set(data.What.Name());
    // Only the chosen piece has this button. On the others, a finger could hit it instead of choosing the
    // piece.
    _btnInfo.SetActive(data.IsTaken && !data.What.VideoPath().empty());
    Self().SetSetting("taken", data.IsTaken);
    Self().SetSetting("next", data.IsNext);
}

}  // namespace Orvanta
