#pragma once

#include "level/objects/IInteractionObject.h"
#include "objects/Component.h"

namespace Orvanta {

class Agent;
class Collider;

// The base of most objects that maps place. The child "Model" of an object's template is what players see.
// Templates are one cell long. For longer objects, SetLength moves the model to the leftmost cell and sets
// the model's property "cells" to the length.
class PlatformObject : public Component, public IInteractionObject {
protected:
    // Makes the object this many cells long, with its own cell in the middle. If the length is even, there is
    // one more cell on the right.
    void SetLength(int cells) {
        const int cellsOnTheLeft = (cells - 1) / 2;
        SetLength(cells, -float(cellsOnTheLeft));
    }
    // `leftmostCellX` is where the middle of the leftmost cell is, relative to the object's position.
    void SetLength(int cells, float leftmostCellX);
    // Returns the spawned agent that the collider belongs to, or null.
    static Agent* AgentOf(const Collider& other);
    // True if this peer computes the agent's movement: on the authority, and for the client's own runner.
    // Only these peers may boost or move the agent.
    static bool IsSimulatedHere(const Agent& agent);
    // True while the race runs, but not during the countdown or the results.
    static bool IsRaceRunning();
    static void ReleaseWire(Agent& agent);  // does nothing if the agent doesn't hang on a wire
    // Called on all peers: each shows the hit, and the authority applies the buffs and the damage of the
    // skill. Does nothing to an invincible agent.
    void Hurt(Agent& agent, int skillId) const;
};

}  // namespace Orvanta
