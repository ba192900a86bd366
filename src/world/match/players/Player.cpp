#include "match/players/Player.h"

namespace Orvanta {

REGISTER_COMPONENT(Player)

}  // namespace Orvanta
