#pragma once

#include "network/ObjectPool.h"

namespace Orvanta {

class Template;

// Whether others see its copies when they are spawned.
bool IsNetworked(const Template& file);

// The plainest pool: a new copy of the template file of that key for each spawn. Sessions without a pool of
// their own use it.
class TemplateObjects final : public ObjectPool {
public:
    GameObject* Acquire(std::string_view templateName) override;
    void Release(GameObject& object) override;
};

}  // namespace Orvanta
