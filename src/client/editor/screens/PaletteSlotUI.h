#pragma once

#include <functional>

#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Something that one can build with.
struct PaletteSlotData {
    std::string Name, IconPath;
    std::function<void()> Take;
    bool IsTaken = false;  // it is in the player's hand
};

class PaletteSlotUI final : public View {
public:
    using Record = PaletteSlotData;
    void ApplyData(const PaletteSlotData& data);

private:
    void OnCreated() override;

    std::function<void()> _take;
    Button _button;
    Image _icon;
    Text _name;
    BIND(_button, _icon, _name)
};
class PaletteListUI final : public OVScrollListUI<PaletteSlotUI> {};

}  // namespace Orvanta
