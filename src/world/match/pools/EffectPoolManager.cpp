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
    _templateKeys = Assets().Keys<Template>("templates/effects");
}

std::optional<InstancePool>& EffectPoolManager::FindOrCreatePool(std::string_view effectPath) {
    const auto existing = _pools.find(effectPath);
    if (existing != _pools.end()) return existing->second;
    std::optional<InstancePool>& pool = _pools[std::string(effectPath)];
    const std::string key = "templates/effects/" + std::string(effectPath);
    if (!std::ranges::binary_search(_templateKeys, key)) {
        ConsoleLog(LogLevel::Error,
            Format("There is no effect '{0}': it would be {1}.template.json", effectPath, key));
        return pool;  // stays empty, so that the error is logged only once
    }
    const Asset<Template> original = Assets().Load<Template>(key);
    constexpr size_t reusableCopies = 2;
    const size_t initialCopies = IsNetworked(*original) ? 0 : reusableCopies;
    pool.emplace(original, initialCopies, &Object());
    return pool;
}

GameObject* EffectPoolManager::Get(std::string_view effectPath) {
    std::optional<InstancePool>& pool = FindOrCreatePool(effectPath);
    if (!pool) return nullptr;
    GameObject& effect = pool->Get();
    if (effect.Parent() != &Object()) effect.SetParent(&Object());  // it was attached to another object
    return &effect;
}

}  // namespace Orvanta
