#pragma once

#include <utility>
#include <vector>

#include "network/NetworkBehaviour.h"

namespace Orvanta {

struct EffectData;
struct SkillData;

// Spawns the effects of a hero's skill on the authority. OnEvent adds an effect to a queue, and the next tick
// spawns it.
class AnimationEventHandler final : public NetworkBehaviour {
public:
    void OnEvent(const SkillData& skill, const EffectData& effect);

private:
    void Tick() override;
    void Despawned() override { _spawnQueue.clear(); }

    std::vector<std::pair<const SkillData*, const EffectData*>> _spawnQueue;
};

}  // namespace Orvanta
