#pragma once

#include <vector>

#include "assets/AssetKind.h"
#include "core/Ref.h"
#include "objects/templates/Template.h"

namespace Orvanta {

// A pool of copies of a template. Deactivating a copy returns it to the pool, which a LifeTime component does
// automatically:
//
//     GameObject& dust = _landings.Get();
//     dust.SetPosition(feet);
//     dust.SetActive(true);
class InstancePool {
public:
    explicit InstancePool(Asset<Template> original, size_t initialCopies = 0, GameObject* parent = nullptr);

    GameObject& Get();  // returns an inactive copy, and creates one if all are in use
    std::vector<GameObject*> InUse() const;
    void Clear();  // destroys all copies, also those in use

private:
    GameObject& CreateCopy();

    Asset<Template> _original;
    Ref<GameObject> _parent;
    std::vector<Ref<GameObject>> _copies;
};

}  // namespace Orvanta
