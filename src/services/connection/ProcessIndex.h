#pragma once

namespace Orvanta {

// Returns a number that distinguishes the running copies of the game with the same data folder. It is the
// lowest number from 0 on that no other copy had when this function was first called. So a copy that is
// restarted after a crash normally gets the same number again.
int ProcessIndex();

}  // namespace Orvanta
