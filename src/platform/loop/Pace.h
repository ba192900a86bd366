#pragma once

namespace Orvanta {

// Runs frames of the current peer at 60 a second, by real time, until the process is asked to end.
void RunUntilAskedToEnd();

}  // namespace Orvanta
