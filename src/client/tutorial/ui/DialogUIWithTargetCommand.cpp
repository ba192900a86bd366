/*
 * Combines the general dialog settings, which the nested data inherits, with a target that
 * determines the element.
 */
#include "tutorial/ui/OutGameDialogData.h"
#include "tutorial/ui/OutGameDialogUI.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// Shows a dialog about the element that a UITarget finds.
class DialogUIWithTargetCommand final : public UIControlCommand<OutGameDialogUI, IOutGameDialogData> {
    struct DialogTargetData final : OutGameDialogData {
        Ref<UITarget> target;

        // Asks the target again on each call instead of storing the element, so the result can
        // change if the target finds another one.
        Widget GetUIElement() const override { return target->GetUIElement(); }
        TEMPLATE_FIELDS(
            target, direction, relativePosition, dialogKeys, blockRaycast, finishImmediatelyOnLastLog)
    };

    const IOutGameDialogData& Parameter() const override { return _dialogData; }

    DialogTargetData _dialogData;
    TEMPLATE_FIELDS(_dialogData)
};
REGISTER_COMPONENT(DialogUIWithTargetCommand)

}  // namespace Orvanta
