/*
 * Registers the trophy counter as a component; its code is in the header.
 */
#include "lobby/currency/TrophyCounterUI.h"

namespace Orvanta {

REGISTER_COMPONENT(TrophyCounterUI)

}  // namespace Orvanta
