#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// The texts of a dialog in the lobby, and its position relative to the element that it is about.
struct OutGameDialogData : IOutGameDialogData {
    DialogDirection direction{};
    Vector2 relativePosition;
    std::vector<TextKey> dialogKeys;
    BlockRaycastType blockRaycast = BlockRaycastType::None;
    bool finishImmediatelyOnLastLog = true;

    DialogDirection Direction() const override { return direction; }
    Vector2 RelativePosition() const override { return relativePosition; }
    const std::vector<TextKey>& DialogKeys() const final { return dialogKeys; }
    BlockRaycastType BlockRaycast() const final { return blockRaycast; }
    bool FinishImmediatelyOnLastLog() const final { return finishImmediatelyOnLastLog; }
};

}  // namespace Orvanta
