#pragma once

namespace Orvanta {

// Tells colliders whom they met, still touch or left since the last pass. Runs once per tick.
void RunContactPass();

}  // namespace Orvanta
