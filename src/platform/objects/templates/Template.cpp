#include "objects/templates/Template.h"

#include <stdexcept>

#include "core/Text.h"
#include "objects/Lifecycle.h"
#include "objects/Scenes.h"
#include "objects/templates/PlanReader.h"

namespace Orvanta {

Template::Template(TemplatePlan plan) : _plan(std::make_shared<const TemplatePlan>(std::move(plan))) {}

Template Template::FromFile(const AssetFile& file) {
    static std::vector<std::string> reading;  // each waits for the next one, which it includes or refers to
    if (std::find(reading.begin(), reading.end(), file.Key) != reading.end())
        throw std::runtime_error(Format("{0} needs itself, by way of {1}", file.Key, reading.back()));
    reading.push_back(file.Key);
    const std::shared_ptr<void> done(nullptr, [](void*) { reading.pop_back(); });
    return Template(PlanReader(file.Path, file.Content).ReadTemplate());
}

GameObject& Template::Create(GameObject* parent, const Preparation& prepare) const {
    GameObject* copy = _plan->Build(parent ? parent->GetScene() : LoadedScenes().Active(), parent).front();
    copy->Rename(copy->Name() + "(Clone)");
    try {
        if (prepare) prepare(*copy);
    } catch (...) {
        copy->DestroyNow();
        throw;
    }
    ObjectSteps().Wake({&copy, 1});
    return *copy;
}

GameObject& Template::Create(Vector3 position, Quaternion rotation, GameObject* parent) const {
    return Create(parent, [&](GameObject& copy) { copy.SetPose(position, rotation); });
}

}  // namespace Orvanta
