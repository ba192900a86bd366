#include "network/TemplateObjects.h"

#include "assets/Assets.h"
#include "core/Log.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"

namespace Orvanta {

GameObject* TemplateObjects::Acquire(std::string_view templateName) {
    try {
        return &Assets().Load<Template>(templateName)->Create();
    } catch (...) {
        LogCurrentException("can't spawn " + std::string(templateName));
        return nullptr;
    }
}

void TemplateObjects::Release(GameObject& object) {
    object.Destroy();
}

}  // namespace Orvanta
