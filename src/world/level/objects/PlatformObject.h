#pragma once

#include "level/objects/IInteractionObject.h"
#include "objects/Component.h"

namespace Orvanta {

class Agent;
class Collider;

// A thing of a level that runners meet. Its template is one cell long, with its look on the child "Model"; maps can make it
// longer, to the right, and the model's number "cells" tells how long.
class PlatformObject : public Component, public IInteractionObject {
protected:
    void SetLength(int cells);
    // None if it is something else that touches it.
    static Agent* AgentOf(const Collider& other);
    // Each peer throws those whom it moves; the others only see it.
    static bool IsMovedHere(const Agent& agent);
    // The race is on. Before and after it, nothing of the level harms anybody.
    static bool IsRunning();
    // By what its skill does, on the authority; every peer that says so sees and hears it. Not who is protected by a buff.
    void Hurt(Agent& agent, int skillId) const;
};

}  // namespace Orvanta
