#pragma once

namespace Orvanta {

// Four runners on a strip of level, followed by the camera, with a scoreboard on top.
void StartDemo();

}  // namespace Orvanta
