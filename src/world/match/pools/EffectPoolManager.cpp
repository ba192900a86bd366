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

InstancePool* EffectPoolManager::FindOrCreatePool(std::string_view effectPath) {
    const auto existing = _pools.find(effectPath);
    if (existing != _pools.end()) return existing->second.get();
    // An unknown effect keeps an entry with a null pool, so that the error below is logged only once.
    std::unique_ptr<InstancePool>& pool = _pools[std::string(effectPath)];
    const std::string key = "templates/effects/" + std::string(effectPath);
    if (!std::ranges::binary_search(_templateKeys, key)) {
        ConsoleLog(LogLevel::Error,
            Format("There is no effect '{0}': it would be {1}.template.json", effectPath, key));
        return nullptr;
    }
    const Asset<Template> original = Assets().Load<Template>(key);
    const bool areCopiesReused = !IsNetworked(*original);  // SpawnEffect creates networked ones anew
    const size_t initialCopies = areCopiesReused ? 2 : 0;
    pool = std::make_unique<InstancePool>(original, initialCopies, &Object());
    return pool.get();
}

GameObject* EffectPoolManager::Get(std::string_view effectPath) {
    InstancePool* pool = FindOrCreatePool(effectPath);
    if (!pool) return nullptr;
    GameObject& effect = pool->Get();
    if (effect.Parent() != &Object()) effect.SetParent(&Object());  // it was attached to another object
    return &effect;
}

}  // namespace Orvanta
