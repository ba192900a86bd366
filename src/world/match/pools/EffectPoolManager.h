#pragma once

#include <map>
#include <string>
#include <vector>

#include "match/pools/IEffectPoolManager.h"
#include "objects/Component.h"

namespace Orvanta {

// Effects by the names of their templates: "VP_vfx_buffboost" is content/templates/effects/VP_vfx_buffboost. One that
// hides itself is used again.
class EffectPoolManager final : public Component, public IEffectPoolManager {
public:
    GameObject* Get(std::string_view effectPath) override;

private:
    void OnCreated() override;

    std::map<std::string, std::vector<Ref<GameObject>>, std::less<>> _made;
};

}  // namespace Orvanta
