/*
 * Highlights an element that has no fixed path: HighlightMaskUI is opened and gets the element
 * through Parameter() from the target component.
 */
#include "tutorial/ui/HighlightData.h"
#include "tutorial/ui/HighlightMaskUI.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// Highlights the element that a UITarget finds.
class HighlightUIWithTargetCommand final : public UIControlCommand<HighlightMaskUI, IHighlightUIData> {
    struct HighlightTargetData final : HighlightData {
        Ref<UITarget> target;

        // Asks the target again at each call, instead of keeping an earlier answer.
        Widget GetUIElement() const override { return target->GetUIElement(); }
        TEMPLATE_FIELDS(target, highlightEndType, useDim, effect)
    };

    const IHighlightUIData& Parameter() const override { return _highlightData; }

    HighlightTargetData _highlightData;
    TEMPLATE_FIELDS(_highlightData)
};
REGISTER_COMPONENT(HighlightUIWithTargetCommand)

}  // namespace Orvanta
