/*
 * Switches the referenced background object on or off; without one, nothing happens.
 */
#include "level/theme/UserThemController.h"

#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(UserThemController)

void UserThemController::SetBackgroundEnable(bool enable) {
    if (themBackground) themBackground->SetActive(enable);
}

}  // namespace Orvanta
