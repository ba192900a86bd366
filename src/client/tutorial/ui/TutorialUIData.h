#pragma once

#include <string>
#include <vector>

#include "presentation/IBaseUI.h"
#include "tutorial/ui/TextKey.h"

// What the views of tutorials ask the commands that open them.

namespace Orvanta {

enum class BlockRaycastType { Block, BlockExceptLast, None };
// On which side of what it is about the dialog stands.
enum class DialogDirection { Top, UpperRight, Right, LowerRight, Bottom, LowerLeft, Left, UpperLeft, None };
enum class HighlightEndType { Immediately, DetachOnInteract };

class IUIElementGettable {
public:
    virtual Widget GetUIElement() const = 0;  // none if it isn't there

protected:
    ~IUIElementGettable() = default;
};

class IDialogData {
public:
    virtual const std::vector<TextKey>& DialogKeys() const = 0;  // a page each
    virtual BlockRaycastType BlockRaycast() const = 0;
    virtual bool FinishImmediatelyOnLastLog() const = 0;  // nobody has to press the last page away

protected:
    ~IDialogData() = default;
};

class IOutGameDialogData : public IDialogData, public IUIElementGettable {
public:
    virtual DialogDirection Direction() const = 0;
    virtual Vector2 RelativePosition() const = 0;

protected:
    ~IOutGameDialogData() = default;
};

// The ring that pulses around it.
struct HighlightEffectData {
    Vector2 EffectRelativePosition;  // from its middle
    float EffectScale = 50;          // how far it grows, in points
    float FlickerInterval = 0.8f;    // seconds; 0 has no ring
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
