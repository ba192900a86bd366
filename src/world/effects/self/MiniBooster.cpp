/*
 * Boosts its owner once, at the moment the effect begins.
 */
#include "effects/OVNetworkEffect.h"

namespace Orvanta {

class MiniBooster final : public OVNetworkEffect {
    void Begin() override { BoostOwner(); }
};
REGISTER_COMPONENT(MiniBooster)

}  // namespace Orvanta
