#pragma once

#include "network/ObjectPool.h"

namespace Orvanta {

class Template;

// Returns whether the template has a networked component. Other templates can't be spawned in a session.
bool IsNetworked(const Template& file);

// The default pool. It doesn't reuse objects: each spawn creates a new copy of the template file.
class TemplateObjects final : public ObjectPool {
public:
    GameObject* Acquire(std::string_view templateName) override;
    void Release(GameObject& object) override;
};

}  // namespace Orvanta
