/*
 * Shows a map's publication status as a text and a setting, or hides the component if the map has
 * no publish data.
 */
#include "lobby/world/PublishMark.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PublishMark)

void PublishMark::Show(const MapSlotData& map) const {
    const std::optional<LevelPublishStatus> status = map.PublishStatus();
    Self().SetActive(status.has_value());
    // The lines below dereference the status, so a map without one must leave here.
    if (!status) return;
    Text(Object()).Set(LocalizationManager::Get(Lower(Format("publish_status_{0}", *status))));
    Self().SetSetting("status", int(*status));
}

}  // namespace Orvanta
