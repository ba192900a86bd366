#pragma once

#include <map>

#include "tutorial/ui/TutorialDialogUI.h"

namespace Orvanta {

// The dialog of a tutorial in the lobby, in a speech bubble beside the element that it is about. The bubble
// follows the element, and is hidden while something covers the element.
class OutGameDialogUI final : public TutorialDialogUI<IOutGameDialogData> {
public:
    void Initialize(UIControlCommand<IOutGameDialogData>& command) override;
    void ExecuteUI() override;

private:
    struct DirectionData {
        float CursorEulerAngle = 0;  // degrees, counter-clockwise
        float DialogAngle = 0;       // degrees, counter-clockwise from the right
        float DialogDistance = 0;    // from the element's edge to that of the bubble
        TEMPLATE_FIELDS(CursorEulerAngle, DialogAngle, DialogDistance)
    };

    void OnLateUpdate() override;
    void OnLastPage() override;
    void SetDialog(const Widget& element) const;
    Vector2 KeepOnScreen(Vector2 middle, Vector2 size) const;
    bool IsInSight(const Widget& element) const;

    Widget _target;

    Widget _root, _cursor;
    BIND(_root, _cursor, _dialogBox, _blockRaycastCanvas, _txtMessage)
    std::map<DialogDirection, DirectionData> _directionDataMap;
    float _margin = 0;  // minimum distance from the edges of the screen
    TEMPLATE_FIELDS(_directionDataMap, _margin)
};

}  // namespace Orvanta
