#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// How something is singled out. What that is, each command finds in a way of its own.
struct HighlightData : IHighlightUIData {
    Orvanta::HighlightEndType highlightEndType = HighlightEndType::DetachOnInteract;
    bool useDim = true;
    HighlightEffectData effect;

    Orvanta::HighlightEndType HighlightEndType() const final { return highlightEndType; }
    bool UseDim() const final { return useDim; }
    HighlightEffectData GetHighlightEffectData() const final { return effect; }
};

}  // namespace Orvanta
