#pragma once

namespace Orvanta {

// Which of the games that run in this data folder at the same time this one is: 0, or the first that is free. It is kept until
// the program ends, and whoever starts again after a crash has it again.
int ProcessIndex();

}  // namespace Orvanta
