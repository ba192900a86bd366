#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// Finds the thing that a tutorial is about where no path leads to it: which one it is depends on the account. It stands beside
// the commands that need it, which name the set that they are in.
class UITarget : public Component, public IUIElementGettable {};

}  // namespace Orvanta
