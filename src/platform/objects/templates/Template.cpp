/*
 * Turns a checked plan into live objects. A file is parsed and checked once in FromFile; each
 * Create then builds from the same constant plan, lets the caller prepare the copy and finally
 * reports it to the lifecycle.
 */
#include "objects/templates/Template.h"

#include <stdexcept>

#include "core/Text.h"
#include "objects/Lifecycle.h"
#include "objects/Scenes.h"
#include "objects/templates/PlanReader.h"

namespace Orvanta {

Template::Template(TemplatePlan plan) : _plan(std::make_shared<const TemplatePlan>(std::move(plan))) {}

Template Template::FromFile(const AssetFile& file) {
    return Template(PlanReader(file.Path, file.Content).ReadTemplate());
}

GameObject& Template::Create(GameObject* parent, const Preparation& prepare) const {
    GameObject* copy = _plan->Build(parent ? parent->GetScene() : LoadedScenes().Active(), parent).front();
    copy->Rename(copy->Name() + "(Clone)");
    try {
        if (prepare) prepare(*copy);
    } catch (...) {
        // The copy is already linked into the scene but still dormant, and would stay there if the
        // exception left it behind.
        copy->DestroyNow();
        throw;
    }
    ObjectLifecycle().OnBuilt({copy});
    return *copy;
}

GameObject& Template::Create(Vector3 position, Quaternion rotation, GameObject* parent) const {
    return Create(parent, [&](GameObject& copy) { copy.SetPose(position, rotation); });
}

}  // namespace Orvanta
