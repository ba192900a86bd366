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
        const PaletteSlotData data = _data;  // a copy, because the callback Choose replaces `_data`
        data.Choose(data.ShownPiece);
    });
    _btnInfo.Clicked().Add([this] { InteractionOverviewUI::Open(_data.ShownPiece); });
    Self().When("Hovered", [this] { _data.ShowHelp(_data.ShownPiece); });
}

void PaletteSlotUI::ApplyData(const PaletteSlotData& data) {
    _data = data;
    _icon.Set(AtlasManager::GetSprite(data.ShownPiece.IconPath()));
    _name.Set(data.ShownPiece.Name());
    // Only the chosen piece has an info button. On other pieces, a finger could hit this button by accident
    // instead of choosing the piece.
    _btnInfo.SetActive(data.IsChosen && !data.ShownPiece.VideoPath().empty());
    Self().SetSetting("chosen", data.IsChosen);
    Self().SetSetting("mayStartFocus", data.MayStartFocus);
}

}  // namespace Orvanta
