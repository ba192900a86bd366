#pragma once

#include "level/objects/IInteractionObject.h"
#include "objects/Component.h"

namespace Orvanta {

class Agent;
class Collider;

// A thing of a level that runners meet. Its template is one cell long, with its look on the child "Model"; maps can make it
// longer, to both sides. The model's number "cells" tells how long, from its place to the right.
class PlatformObject : public Component, public IInteractionObject {
protected:
    // With its own cell in the middle; an even length has one more on the right.
    void SetLength(int cells) { SetLength(cells, float((cells - 1) / 2)); }
    void SetLength(int cells, float left);  // so many cells lie to the left of its own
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
