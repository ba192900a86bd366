#pragma once

namespace Orvanta {

class Agent;
struct EffectData;

// Whom an effect would pick if its owner used it now. None if there is nobody, or if it picks nobody by itself.
Agent* FindTarget(const EffectData& effect, const Agent& owner);

}  // namespace Orvanta
