#include "agents/bots/Bot.h"

namespace Orvanta {

REGISTER_COMPONENT(Bot)

}  // namespace Orvanta
