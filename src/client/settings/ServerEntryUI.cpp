/*
 * Registers ServerEntryUI as a component; its fields are in its header.
 */
#include "settings/ServerEntryUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ServerEntryUI)

}  // namespace Orvanta
