#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// Base class of components that find the element that a tutorial is about. They are needed if the element has
// no fixed path, because it depends on the account or the controls. Commands refer to such a component by the
// name of the object that has it. Usually, this is the object of the command set.
class UITarget : public Component, public IUIElementGettable {};

}  // namespace Orvanta
