#pragma once

namespace Orvanta {

// Makes an effect, and those that follow it, before it is needed: while runners race, nothing is made.
void LoadEffect(int effectId);

}  // namespace Orvanta
