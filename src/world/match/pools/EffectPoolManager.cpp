#include "match/pools/EffectPoolManager.h"

#include <algorithm>

#include "assets/Assets.h"
#include "match/pools/NetworkObjectPool.h"
#include "network/TemplateObjects.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(EffectPoolManager)

void EffectPoolManager::OnCreated() {
    *OV::EffectPoolManager = this;
    _templates = Assets().Keys<Template>("templates/effects");
}

EffectPoolManager::Pool& EffectPoolManager::PoolOf(std::string_view effectPath) {
    const auto known = _pools.find(effectPath);
    if (known != _pools.end()) return known->second;
    Pool& pool = _pools[std::string(effectPath)];
    pool.Key = "templates/effects/" + std::string(effectPath);
    if (std::ranges::binary_search(_templates, pool.Key)) pool.Original = Assets().Load<Template>(pool.Key);
    return pool;
}

GameObject* EffectPoolManager::Make(Pool& pool) {
    if (!pool.Original) return nullptr;
    GameObject& effect = pool.Original->Create(&Object());
    effect.SetActive(false);
    pool.Made.push_back(&effect);
    return &effect;
}

void EffectPoolManager::MakePool(std::string_view effectPath) {
    Pool& pool = PoolOf(effectPath);
    if (!pool.Original) return;
    if (!IsNetworked(*pool.Original))
        while (pool.Made.size() < POOL_SIZE) Make(pool);
    else if (NetworkObjectPool* session = OV::NetworkObjectPoolManager->Get())
        session->MakePool(pool.Key);
}

GameObject* EffectPoolManager::Get(std::string_view effectPath) {
    Pool& pool = PoolOf(effectPath);
    std::erase(pool.Made, nullptr);
    for (const Ref<GameObject>& effect : pool.Made)
        if (!effect->ActiveSelf()) return effect.Get();
    return Make(pool);
}

void EffectPoolManager::TakeBackFrom(GameObject& object) {
    for (auto& [path, pool] : _pools)
        for (const Ref<GameObject>& effect : pool.Made) {
            if (!effect || !effect->IsInside(object)) continue;
            effect->SetActive(false);
            effect->SetParent(&Object());
        }
}

}  // namespace Orvanta
