/*
 * Opens the lobby's speech bubble for an element given by layer and path, with texts and placement
 * taken from the same data through Parameter().
 */
#include "tutorial/ui/OutGameDialogData.h"
#include "tutorial/ui/OutGameDialogUI.h"
#include "tutorial/ui/UIPath.h"

namespace Orvanta {

// Shows a dialog about the element at a path, such as "LobbyUI/_btnPlay".
class OutGameDialogCommand final : public UIControlCommand<OutGameDialogUI, IOutGameDialogData> {
    struct DialogPathData final : OutGameDialogData {
        UILayerType targetLayer{};
        std::string uiPath;

        // OutGameDialogUI calls this once, in Initialize, and then follows the widget it got, so
        // the element must exist by then.
        Widget GetUIElement() const override { return FindUIElement(targetLayer, uiPath); }
        TEMPLATE_FIELDS(targetLayer, uiPath, direction, relativePosition, dialogKeys, blockRaycast,
            finishImmediatelyOnLastLog)
    };

    const IOutGameDialogData& Parameter() const override { return _dialogData; }

    DialogPathData _dialogData;
    TEMPLATE_FIELDS(_dialogData)
};
REGISTER_COMPONENT(OutGameDialogCommand)

}  // namespace Orvanta
