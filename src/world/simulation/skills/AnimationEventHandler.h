#pragma once

#include <utility>
#include <vector>

#include "network/NetworkBehaviour.h"

namespace Orvanta {

struct EffectData;
struct SkillData;

// Puts the effects of a skill into the race. The authority spawns each in the tick after it was due.
class AnimationEventHandler final : public NetworkBehaviour {
public:
    void OnEvent(const SkillData& skill, const EffectData& effect);

private:
    void Tick() override;
    void Despawned() override { _spawnQueue.clear(); }

    std::vector<std::pair<const SkillData*, const EffectData*>> _spawnQueue;
};

}  // namespace Orvanta
