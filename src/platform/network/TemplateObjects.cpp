/*
 * Spawns objects for a session by building a new copy of a named template, and destroys them on
 * release, so no object is kept for a later spawn.
 */
#include "network/TemplateObjects.h"

#include "assets/Assets.h"
#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

bool IsNetworked(const Template& file) {
    const auto isNetworked = [](const TemplatePlan::PlannedComponent& component) {
        // The plan lists component types, not live objects, so the casts test the default instance
        // of each type.
        const Component& instance = component.Type->DefaultInstance();
        return dynamic_cast<const NetworkBehaviour*>(&instance) ||
               dynamic_cast<const NetworkObject*>(&instance);
    };
    return std::ranges::any_of(file.Plan().Objects,
        [&](const auto& object) { return std::ranges::any_of(object.Components, isNetworked); });
}

GameObject* TemplateObjects::Acquire(std::string_view templateName) {
    try {
        const Asset<Template> file = Assets().Load<Template>(templateName);
        // This check comes before Create(), so a refused template leaves no object behind. The
        // exception ends in the handler below, and the caller gets null.
        if (!IsNetworked(*file)) throw std::runtime_error("the template has no networked component");
        return &file->Create();
    } catch (...) {
        LogCurrentException("Can't spawn the template " + std::string(templateName));
        return nullptr;
    }
}

void TemplateObjects::Release(GameObject& object) {
    object.Destroy();
}

}  // namespace Orvanta
