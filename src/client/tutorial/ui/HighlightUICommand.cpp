/*
 * Highlights an element that the tutorial's data names by layer and path: HighlightMaskUI is
 * opened, and reads the fields below through Parameter().
 */
#include "tutorial/ui/HighlightData.h"
#include "tutorial/ui/HighlightMaskUI.h"
#include "tutorial/ui/UIPath.h"

namespace Orvanta {

// Highlights the element at a path, such as "LobbyUI/_btnPlay".
class HighlightUICommand final : public UIControlCommand<HighlightMaskUI, IHighlightUIData> {
    struct HighlightUIData final : HighlightData {
        UILayerType targetLayer{};
        std::string uiPath;

        // Searches the path anew at each call, so the element need only exist when the view asks
        // for it.
        Widget GetUIElement() const override { return FindUIElement(targetLayer, uiPath); }
        TEMPLATE_FIELDS(targetLayer, uiPath, highlightEndType, useDim, effect)
    };

    const IHighlightUIData& Parameter() const override { return _highlightUIData; }

    HighlightUIData _highlightUIData;
    TEMPLATE_FIELDS(_highlightUIData)
};
REGISTER_COMPONENT(HighlightUICommand)

}  // namespace Orvanta
