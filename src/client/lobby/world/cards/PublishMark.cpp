#include "lobby/world/cards/PublishMark.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PublishMark)

void PublishMark::Show(const MapSlotData& map) const {
    const std::optional<LevelPublishStatus> status = map.PublishStatus();
    const bool hasLabel = status || map.IsUnsaved();
    Self().SetActive(hasLabel);
    if (!hasLabel) return;
    const std::string textKey =
        status ? Lower(Format("publish_status_{0}", *status)) : "publish_status_unsaved";
    Text(Object()).Set(LocalizationManager::Get(textKey));
    // The status sets the label's colour. Unsaved maps have the colour of saved maps that aren't submitted.
    const LevelPublishStatus colorStatus = status.value_or(LevelPublishStatus::Created);
    Self().SetSetting("status", int(colorStatus));
}

}  // namespace Orvanta
