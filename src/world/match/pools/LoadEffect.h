#pragma once

namespace Orvanta {

// Gets an effect, and those that follow it, ready before they are needed: no race waits for a file.
void LoadEffect(int effectId);

}  // namespace Orvanta
