#pragma once

namespace Orvanta {

// Returns the number of this game among those that use the same data folder at the same time: the lowest that
// was free, from 0. The game keeps it until it ends, so a game that is restarted after a crash normally gets
// the same one.
int ProcessIndex();

}  // namespace Orvanta
