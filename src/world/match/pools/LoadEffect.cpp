#include "match/pools/LoadEffect.h"

#include <set>

#include "data/effects/EffectData.h"
#include "simulation/OV.h"

namespace Orvanta {

// Loads an effect and those that follow it, unless `loaded` contains them. Without this check, effects that
// follow each other in a circle would cause an endless recursion.
static void Load(int effectId, IEffectPoolManager& pool, std::set<int>& loaded) {
    const EffectData* effect = DataManager::EffectData.Find(effectId);
    if (!effect || !loaded.insert(effectId).second) return;
    pool.MakePool(effect->EffectPath);
    Load(effect->HitEffectId, pool, loaded);
    Load(effect->EndEffectId, pool, loaded);
}

void LoadEffect(int effectId) {
    std::set<int> loaded;
    if (IEffectPoolManager* pool = OV::EffectPoolManager->Get()) Load(effectId, *pool, loaded);
}

}  // namespace Orvanta
