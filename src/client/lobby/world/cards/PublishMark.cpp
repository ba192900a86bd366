#include "lobby/world/cards/PublishMark.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PublishMark)

void PublishMark::Show(const MapSlotData& map) const {
    const std::optional<LevelPublishStatus> status = map.PublishStatus();
    const bool hasLabel = status || map.IsUnsaved();
    const Text label(Object());  // the text to which this component belongs
    label.SetActive(hasLabel);
    if (!hasLabel) return;
    const std::string textKey =
        status ? Lower(Format("publish_status_{0}", *status)) : "publish_status_unsaved";
    label.Set(LocalizationManager::Get(textKey));
    // The label's colour depends on the status. Unsaved maps have no status, and get the colour of Created.
    const LevelPublishStatus colorStatus = status.value_or(LevelPublishStatus::Created);
    label.SetSetting("status", int(colorStatus));
}

}  // namespace Orvanta
