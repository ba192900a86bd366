#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// The settings that all highlights have. Derived classes define which element is highlighted.
struct HighlightData : IHighlightUIData {
    Orvanta::HighlightEndType highlightEndType = HighlightEndType::DetachOnInteract;
    bool useDim = true;
    HighlightEffectData effect;

    Orvanta::HighlightEndType HighlightEndType() const final { return highlightEndType; }
    bool UseDim() const final { return useDim; }
    HighlightEffectData GetHighlightEffectData() const final { return effect; }
};

}  // namespace Orvanta
