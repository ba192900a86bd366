#include "editor/screens/PaletteSlotUI.h"

#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PaletteSlotUI)
REGISTER_COMPONENT(PaletteListUI)

void PaletteSlotUI::OnCreated() {
    _button.Clicked().Add([this] { _take(); });
}

void PaletteSlotUI::ApplyData(const PaletteSlotData& data) {
    _take = data.Take;
    _icon.Set(AtlasManager::GetSprite(data.IconPath));
    _name.Set(data.Name);
    Self().SetSetting("taken", data.IsTaken);
}

}  // namespace Orvanta
