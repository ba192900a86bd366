#pragma once

#include <functional>

#include "editor/Piece.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A piece in the palette.
struct PaletteSlotData {
    Piece ShownPiece;
    bool IsChosen = false;
    bool MayStartFocus = false;  // whether the focus of keyboard and gamepad can start at this piece
    std::function<void(const Piece&)> Choose, ShowHelp;  // called for a click, and while the pointer is there
};

class PaletteSlotUI : public View {
public:
    using Record = PaletteSlotData;
    void ApplyData(const PaletteSlotData& data);

private:
    void OnCreated() override;

    PaletteSlotData _data;
    Button _button;
    Image _icon;
    BIND(_button, _icon)
    Text _name;
    Button _btnInfo;
    BIND_OPTIONAL(_name, _btnInfo)
};
class PaletteListUI final : public OVScrollListUI<PaletteSlotUI> {};

// A small slot for a piece that the player has used recently.
class RecentButtonSlot final : public PaletteSlotUI {};
class RecentListUI final : public OVScrollListUI<RecentButtonSlot> {};

}  // namespace Orvanta
