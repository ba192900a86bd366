#pragma once

namespace Orvanta {

// One frame of the current peer, `seconds` after the last one. Drawing follows when it returns.
void RunFrame(double seconds);

}  // namespace Orvanta
