#pragma once

#include "core/Vector.h"

namespace Orvanta {

class Agent;
struct EffectData;
struct SkillData;

// Returns the target that an effect would choose if its owner used it now. Null if there is none, or if the
// effect doesn't choose a target by itself.
//
// `aim` is the position of the stick with which the player aims, from -1 to 1 on each axis. Effects with
// AimType::NearestAhead choose the target nearest to the point at which the stick aims: the owner's position
// at (0, 0), and farther away the more the stick is pushed.
Agent* FindTarget(const EffectData& effect, const Agent& owner, Vector2 aim = {});

// Returns true if players can aim the skill by hand.
bool CanAim(const SkillData& skill);

}  // namespace Orvanta
