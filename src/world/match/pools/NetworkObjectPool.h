#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "network/TemplateObjects.h"
#include "objects/Component.h"

namespace Orvanta {

// The networked objects of a session. What was despawned waits on the pool's object for the next spawn of its template, and
// is then as it was left.
class NetworkObjectPool final : public Component, public ObjectPool {
public:
    static constexpr size_t POOL_SIZE = 4;

    // Makes so many before they are needed. Once for each template is enough.
    void MakePool(std::string_view templateName, size_t count = POOL_SIZE);

    GameObject* Acquire(std::string_view templateName) override;
    void Release(GameObject& object) override;

private:
    using Idle = std::vector<Ref<GameObject>>;
    Idle& IdleOf(std::string_view templateName);

    TemplateObjects _templates;
    std::map<std::string, Idle, std::less<>> _idle;
    std::map<const GameObject*, Idle*> _borrowed;  // and where each goes back to
};

}  // namespace Orvanta
