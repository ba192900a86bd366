#pragma once

#include "tutorial/ui/TutorialUIData.h"

namespace Orvanta {

// Base class of components that find the element which a tutorial is about. They are for elements without a
// fixed path, which depend on the account or the controls. Commands refer to such a component by the name of
// its object, which is usually that of their command set.
class UITarget : public Component, public IUIElementGettable {};

}  // namespace Orvanta
