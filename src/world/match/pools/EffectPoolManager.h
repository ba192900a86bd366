#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "match/pools/IEffectPoolManager.h"
#include "objects/Component.h"
#include "show/InstancePool.h"

namespace Orvanta {

// Pools of effects, by the paths of their templates: "buffs/stun" is content/templates/effects/buffs/stun. An
// effect that is deactivated returns to its pool.
//
// Networked effects aren't reused: SpawnEffect creates a new copy each time, so only their templates are
// loaded in advance. Creating a copy takes only 2 us, and unlike a used one, a new copy needs no code that
// resets its fields.
class EffectPoolManager final : public Component, public IEffectPoolManager {
public:
    void MakePool(std::string_view effectPath) override { FindOrCreatePool(effectPath); }
    GameObject* Get(std::string_view effectPath) override;

private:
    void OnCreated() override;
    InstancePool* FindOrCreatePool(std::string_view effectPath);  // null for unknown effects

    std::vector<std::string> _templateKeys;  // of all effects, sorted
    std::map<std::string, std::unique_ptr<InstancePool>, std::less<>> _pools;
};

}  // namespace Orvanta
