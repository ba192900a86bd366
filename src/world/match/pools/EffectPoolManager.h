#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "match/pools/IEffectPoolManager.h"
#include "objects/Component.h"
#include "show/InstancePool.h"

namespace Orvanta {

// Effects by the names of their templates: "buffs/stun" is content/templates/effects/buffs/stun. One that hides itself
// is used again.
//
// Of those that a session spawns only the template is made ready. It is what takes time: a copy is made in 2 us, and a fresh
// one spares every kind of effect to put its fields back.
class EffectPoolManager final : public Component, public IEffectPoolManager {
public:
    void MakePool(std::string_view effectPath) override { PoolOf(effectPath); }
    GameObject* Get(std::string_view effectPath) override;

private:
    void OnCreated() override;
    std::optional<InstancePool>& PoolOf(std::string_view effectPath);  // none if there is no such effect

    std::vector<std::string> _templates;  // all that there are
    std::map<std::string, std::optional<InstancePool>, std::less<>> _pools;
};

}  // namespace Orvanta
