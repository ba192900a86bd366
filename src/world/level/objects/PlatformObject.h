#pragma once

#include "level/objects/IInteractionObject.h"
#include "objects/Component.h"

namespace Orvanta {

class Agent;
class Collider;

// The base class of most objects that a map can contain. What players see is the child "Model" of the
// object's template. Templates are one cell long. For longer objects, SetLength moves the model to the
// leftmost cell and sets the model's property "cells" to the length.
class PlatformObject : public Component, public IInteractionObject {
protected:
    // Makes the object this many cells long. The cell on which the map has placed it is in the middle. If the
    // number is even, there is one more cell on the right.
    void SetLength(int cells) {
        const int cellsOnTheLeft = (cells - 1) / 2;
        SetLength(cells, -float(cellsOnTheLeft));
    }
    // The offset leads from the object's position to the middle of the leftmost cell.
    void SetLength(int cells, float offsetToLeftmostCell);
    // Returns the agent that the collider belongs to. Null if there is none, or if it isn't spawned.
    static Agent* AgentOf(const Collider& other);
    // True if this peer computes the agent's movement. The authority does so for all agents, and a client for
    // its own runner. Only these peers may boost or move the agent.
    static bool IsSimulatedHere(const Agent& agent);
    // True while the race runs, but not during the countdown or the results.
    static bool IsRaceRunning();
    static void ReleaseWire(Agent& agent);  // does nothing if the agent doesn't hang on a wire
    // Lets a skill hurt the agent. Called on all peers: each peer shows the hit, and the authority applies
    // the buffs and the damage of the skill. Does nothing if the agent is invincible.
    void Hurt(Agent& agent, int skillId) const;
};

}  // namespace Orvanta
