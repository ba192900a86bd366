#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

class OVHeroController;

// Whoever wears it in a crown chase scores. It tells its wearer so with SetCrown.
class OVCrown : public NetworkBehaviour {
public:
    virtual void DropByHit() = 0;
    virtual void OnCollisionWithCharacter(OVHeroController& hero) = 0;  // he may take it
};

}  // namespace Orvanta
