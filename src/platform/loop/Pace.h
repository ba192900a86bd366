#pragma once

namespace Orvanta {

// Runs frames of the current peer at 60 a second, by real time, until the process is asked to end.
void RunUntilAskedToEnd();

// The program ends when the running frame is over.
void AskToEnd();
bool IsAskedToEnd();

}  // namespace Orvanta
