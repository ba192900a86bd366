#pragma once

#include <string>

#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Posted when the player selects a region in the list.
struct RegionSelectEvent {
    std::string RegionKey;
};

struct RegionData {
    std::string RegionKey;
    bool IsSelected = false;
};

class RegionSlotUI final : public View {
public:
    using Record = RegionData;
    void ApplyData(const RegionData& region);

private:
    void OnCreated() override;

    std::string _regionKey;

    Button _toggleSlot;
    Text _txtRegionName;
    BIND(_toggleSlot, _txtRegionName)
};

class RegionListUI final : public OVScrollListUI<RegionSlotUI> {};

}  // namespace Orvanta
