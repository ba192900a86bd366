#pragma once

#include <string>
#include <vector>

#include "presentation/IBaseUI.h"
#include "tutorial/ui/TextKey.h"

// The data that the views of tutorials get from the commands that open them.

namespace Orvanta {

enum class BlockRaycastType { Block, BlockExceptLast, None };
// The side of the element on which the dialog is shown.
enum class DialogDirection { Top, UpperRight, Right, LowerRight, Bottom, LowerLeft, Left, UpperLeft, None };
// When the tutorial continues after a highlight: at once, or when the player has used the element.
enum class HighlightEndType { Immediately, DetachOnInteract };

class IUIElementGettable {
public:
    virtual Widget GetUIElement() const = 0;  // empty if it doesn't exist

protected:
    ~IUIElementGettable() = default;
};

class IDialogData {
public:
    virtual const std::vector<TextKey>& DialogKeys() const = 0;  // one for each page
    virtual BlockRaycastType BlockRaycast() const = 0;
    // Returns whether the dialog is completed as soon as it shows its last page. Otherwise, the player has to
    // press once more.
    virtual bool FinishImmediatelyOnLastLog() const = 0;

protected:
    ~IDialogData() = default;
};

class IOutGameDialogData : public IDialogData, public IUIElementGettable {
public:
    virtual DialogDirection Direction() const = 0;
    virtual Vector2 RelativePosition() const = 0;  // added to the dialog's usual position

protected:
    ~IOutGameDialogData() = default;
};

// The ring that pulses around a highlighted element.
struct HighlightEffectData {
    Vector2 EffectRelativePosition;  // from the element's middle
    float EffectScale = 50;          // how far it grows: 100 means 40 screen points on each side
    float FlickerInterval = 0.8f;    // seconds; 0 shows a ring that doesn't pulse
    TEMPLATE_FIELDS(EffectRelativePosition, EffectScale, FlickerInterval)
};

class IHighlightUIData : public IUIElementGettable {
public:
    virtual Orvanta::HighlightEndType HighlightEndType() const = 0;
    virtual bool UseDim() const = 0;
    virtual HighlightEffectData GetHighlightEffectData() const = 0;

protected:
    ~IHighlightUIData() = default;
};

}  // namespace Orvanta
