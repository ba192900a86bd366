#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// Swings in front of its owner.
class Hammer final : public OVNetworkEffect {};
REGISTER_COMPONENT(Hammer)

// A ring around its owner. Whom it reaches can use nothing for a while.
class MassSilence final : public OVNetworkEffect {};
REGISTER_COMPONENT(MassSilence)

}  // namespace Orvanta
