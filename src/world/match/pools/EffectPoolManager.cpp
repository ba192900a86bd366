#include "match/pools/EffectPoolManager.h"

#include <algorithm>

#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Text.h"
#include "network/TemplateObjects.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(EffectPoolManager)

void EffectPoolManager::OnCreated() {
    *OV::EffectPoolManager = this;
    _templates = Assets().Keys<Template>("templates/effects");
}

std::optional<InstancePool>& EffectPoolManager::PoolOf(std::string_view effectPath) {
    constexpr size_t ready = 2;
    const auto known = _pools.find(effectPath);
    if (known != _pools.end()) return known->second;
    std::optional<InstancePool>& pool = _pools[std::string(effectPath)];
    const std::string key = "templates/effects/" + std::string(effectPath);
    if (!std::ranges::binary_search(_templates, key)) {
        ConsoleLog(LogLevel::Error,
            Format("There is no effect '{0}': it would be {1}.template.json", effectPath, key));
        return pool;
    }
    const Asset<Template> original = Assets().Load<Template>(key);
    pool.emplace(original, IsNetworked(*original) ? 0 : ready, &Object());
    return pool;
}

GameObject* EffectPoolManager::Get(std::string_view effectPath) {
    std::optional<InstancePool>& pool = PoolOf(effectPath);
    if (!pool) return nullptr;
    GameObject& effect = pool->Get();
    if (effect.Parent() != &Object()) effect.SetParent(&Object());  // it was attached to another object
    return &effect;
}

}  // namespace Orvanta
