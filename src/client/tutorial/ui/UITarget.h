#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// Finds the element that a tutorial is about if it has no fixed path, because it depends on the account or
// the controls. Commands refer to this component by the name of its object, which is usually that of their
// command set.
class UITarget : public Component, public IUIElementGettable {};

}  // namespace Orvanta
