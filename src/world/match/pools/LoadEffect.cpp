#include "match/pools/LoadEffect.h"

#include "data/effects/EffectData.h"
#include "simulation/OV.h"

namespace Orvanta {

void LoadEffect(int effectId) {
    const EffectData* effect = DataManager::EffectData.Find(effectId);
    IEffectPoolManager* pool = OV::EffectPoolManager->Get();
    if (!effect || !pool) return;
    pool->MakePool(effect->EffectPath);
    LoadEffect(effect->HitEffectId);
    LoadEffect(effect->EndEffectId);
}

}  // namespace Orvanta
