#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// A hammer that swings in front of its owner.
class Hammer final : public OVNetworkEffect {};
REGISTER_COMPONENT(Hammer)

// A ring around its owner that silences the runners it touches: for a while, they can't use skills, items or
// parries.
class MassSilence final : public OVNetworkEffect {};
REGISTER_COMPONENT(MassSilence)

}  // namespace Orvanta
