/*
 * Remembers the runner whose skins are listed, so that a changed tier toggle can filter the same
 * runner's skins again.
 */
#pragma once

#include "data/RarityType.h"
#include "lobby/lockerroom/LockerRoomSkinSlotUI.h"

namespace Orvanta {

class LockerRoomSkinUI final : public OVScrollListUI<LockerRoomSkinSlotUI> {};

// Lists a runner's skins of the selected tiers.
class LockerRoomFilterUI final : public View {
public:
    void UpdateFilterData(int runnerId);

private:
    void OnCreated() override;
    void OnClickTier();

    // Also tells whether the runner has changed, because only then the list scrolls back to its
    // start.
    int _filterRunnerId = 0;

    std::map<RarityType, Toggle> _tierToggles;
    Ref<LockerRoomSkinUI> _skinScroll;
    BIND(_tierToggles, _skinScroll)
};

}  // namespace Orvanta
