/*
 * Makes ScreenButton known as a component type that templates can use.
 */
#include "screens/touch/ScreenButton.h"

#include "objects/templates/ComponentType.h"

namespace Orvanta {
REGISTER_COMPONENT(ScreenButton)
}  // namespace Orvanta
