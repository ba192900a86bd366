#pragma once

#include "core/Vector.h"

namespace Orvanta {

class Agent;
struct EffectData;
struct SkillData;

// Whom an effect would pick if its owner used it now. None if there is nobody, or if it picks nobody by itself.
// Who aims by hand gets the one closest to there: up to 1 in each direction.
Agent* FindTarget(const EffectData& effect, const Agent& owner, Vector2 aim = {});

// Its owner can aim it by hand.
bool CanAim(const SkillData& skill);

}  // namespace Orvanta
