#pragma once

#include <functional>

#include "editor/Piece.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Something that one can build with.
struct PaletteSlotData {
    Piece What;
    bool IsTaken = false;  // it is in the player's hand
    bool IsNext = false;   // it is, or nothing is: keys begin there
    std::function<void(const Piece&)> Take, Look;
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

// The same, as small as can be, for what was built with lately.
class RecentButtonSlot final : public PaletteSlotUI {};
class RecentListUI final : public OVScrollListUI<RecentButtonSlot> {};

}  // namespace Orvanta
