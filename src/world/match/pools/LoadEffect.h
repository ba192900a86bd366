#pragma once

namespace Orvanta {

// Loads an effect in advance, and also the effects that follow when it hits or ends, so that no race has to
// wait for their files.
void LoadEffect(int effectId);

}  // namespace Orvanta
