#pragma once

namespace Orvanta {

// With the game's own files of screens and models. One for the process, and it stays to the end: what belongs to no window may
// still need it then.
void StartQt();

}  // namespace Orvanta
