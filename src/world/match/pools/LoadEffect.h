#pragma once

namespace Orvanta {

// Loads an effect, and those that follow it at its hit and end, so that no race has to wait for their files.
void LoadEffect(int effectId);

}  // namespace Orvanta
