#pragma once

namespace Orvanta {

// Shows four runners on a short level, which the camera follows, and a scoreboard.
void StartDemo();

}  // namespace Orvanta
