#pragma once

#include <vector>

#include "assets/AssetKind.h"
#include "core/Ref.h"
#include "objects/templates/Template.h"

namespace Orvanta {

// Copies of a template that are used again and again. Whoever hides one gives it back; an effect with a LifeTime
// does that by itself:
//
//     GameObject& dust = _landings.Get();
//     dust.SetPosition(feet);
//     dust.SetActive(true);
class InstancePool {
public:
    explicit InstancePool(Asset<Template> original, size_t ready = 0, GameObject* parent = nullptr);

    GameObject& Get();  // a hidden one; a new one if all are in use
    std::vector<GameObject*> InUse() const;
    void Clear();  // destroys them all, in use or not

private:
    GameObject& Make();

    Asset<Template> _original;
    Ref<GameObject> _parent;
    std::vector<Ref<GameObject>> _copies;
};

}  // namespace Orvanta
