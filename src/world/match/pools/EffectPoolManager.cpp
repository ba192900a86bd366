#include "match/pools/EffectPoolManager.h"

#include <algorithm>

#include "assets/Assets.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(EffectPoolManager)

void EffectPoolManager::OnCreated() {
    *OV::EffectPoolManager = this;
}

GameObject* EffectPoolManager::Get(std::string_view effectPath) {
    auto known = _made.find(effectPath);
    if (known == _made.end()) known = _made.emplace(effectPath, std::vector<Ref<GameObject>>()).first;
    std::vector<Ref<GameObject>>& made = known->second;
    std::erase_if(made, [](const Ref<GameObject>& effect) { return !effect; });
    for (const Ref<GameObject>& effect : made)
        if (!effect->ActiveSelf()) return effect.Get();

    const std::string key = "templates/effects/" + known->first;
    const auto keys = Assets().Keys<Template>("templates/effects");
    if (std::find(keys.begin(), keys.end(), key) == keys.end()) return nullptr;
    GameObject& effect = Assets().Load<Template>(key)->Create(&Object());
    effect.SetActive(false);
    made.push_back(&effect);
    return &effect;
}

}  // namespace Orvanta
