#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/AssetKind.h"
#include "match/pools/IEffectPoolManager.h"
#include "objects/Component.h"

namespace Orvanta {

class Template;

// Effects by the names of their templates: "buffs/stun" is content/templates/effects/buffs/stun. One that hides itself
// is used again.
class EffectPoolManager final : public Component, public IEffectPoolManager {
public:
    static constexpr size_t POOL_SIZE = 2;

    void MakePool(std::string_view effectPath) override;
    GameObject* Get(std::string_view effectPath) override;
    void TakeBackFrom(GameObject& object) override;

private:
    struct Pool {
        std::string Key;
        Asset<Template> Original;  // none if there is no such effect
        std::vector<Ref<GameObject>> Made;
    };
    void OnCreated() override;
    Pool& PoolOf(std::string_view effectPath);
    GameObject* Make(Pool& pool);

    std::vector<std::string> _templates;  // all that there are
    std::map<std::string, Pool, std::less<>> _pools;
};

}  // namespace Orvanta
