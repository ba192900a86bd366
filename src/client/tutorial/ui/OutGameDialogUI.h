#pragma once

#include <map>

#include "tutorial/ui/TutorialDialogUI.h"

namespace Orvanta {

// What a tutorial of the lobby says, in a bubble beside the thing that it is about. It follows that, and is gone while
// something else covers it.
class OutGameDialogUI final : public TutorialDialogUI<IOutGameDialogData> {
public:
    void Initialize(UIControlCommand<IOutGameDialogData>& command) override;
    void ExecuteUI() override;

private:
    struct DirectionData {
        float CursorEulerAngle = 0;  // degrees, counter-clockwise
        float DialogAngle = 0;       // the same, from the right
        float DialogDistance = 0;    // from the edge of the thing to that of the bubble
        TEMPLATE_FIELDS(CursorEulerAngle, DialogAngle, DialogDistance)
    };

    void OnLateUpdate() override;
    void OnLastPage() override;
    void SetDialog(const Widget& element) const;
    bool IsInSight(const Widget& element) const;

    Widget _target;

    Widget _root, _cursor;
    BIND(_root, _cursor, _dialogBox, _blockRaycastCanvas, _txtMessage)
    std::map<DialogDirection, DirectionData> _directionDataMap;
    float _margin = 0;  // to the edges of the screen
    TEMPLATE_FIELDS(_directionDataMap, _margin)
};

}  // namespace Orvanta
