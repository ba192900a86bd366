#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// Base class of components that find the button or other element that a tutorial explains. Only needed if
// this element depends on the account or the controls. Otherwise, the tutorial's template has its path.
class UITarget : public Component, public IUIElementGettable {};

}  // namespace Orvanta
