/*
 * Shows one region in a list and posts its key when the player clicks it.
 */
#include "settings/RegionSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"

namespace Orvanta {

REGISTER_COMPONENT(RegionSlotUI)
REGISTER_COMPONENT(RegionListUI)

void RegionSlotUI::OnCreated() {
    // Reads the key at the click, so a slot that was given new data posts the new region.
    _toggleSlot.Clicked().Add([this] { Post(RegionSelectEvent{_regionKey}); });
}

void RegionSlotUI::ApplyData(const RegionData& region) {
    _regionKey = region.RegionKey;
    _txtRegionName.Set(LocalizationManager::Get(Format("region_{0}", region.RegionKey)));
    Self().SetSetting("selected", region.IsSelected);
}

}  // namespace Orvanta
