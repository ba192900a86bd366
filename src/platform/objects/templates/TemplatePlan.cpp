#include "objects/templates/TemplatePlan.h"

#include "core/Text.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFields.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

int TemplatePlan::Find(std::string_view path, int start) const {
    if (path == ".") return start;
    const size_t slash = path.find('/');
    for (size_t i = size_t(start + 1); i < Objects.size(); ++i)
        if (Objects[i].Parent == start && Objects[i].Name == path.substr(0, slash))
            return slash == path.npos ? int(i) : Find(path.substr(slash + 1), int(i));
    return None;
}

std::string TemplatePlan::PathOf(int object) const {
    const Object& plan = Objects[size_t(object)];
    return plan.Parent == None ? plan.Name : Format("{0}/{1}", PathOf(plan.Parent), plan.Name);
}

std::shared_ptr<void> TemplatePlan::ValueOf(const Field& field, int object, const Component& component,
    GameObject* const* copies, bool* hasReferences) const {
    const TemplateFieldKind& kind = *field.Target->Kind;
    std::shared_ptr<void> value = kind.Copy(field.Target->In(component.Type->Example()));
    for (const Reading& reading : field.Readings) {
        TemplateReader reader(*this, reading, {object, component.Type->Name(), field.Target->Name}, copies);
        kind.Read(reader.Value(), value.get());
        if (hasReferences) *hasReferences |= reader.MetReference();
    }
    return value;
}

std::vector<GameObject*> TemplatePlan::Build(Scene& scene, GameObject* parent) const {
    std::vector<GameObject*> copies;
    copies.reserve(Objects.size());
    for (const Object& plan : Objects) {
        GameObject* copy = new GameObject(plan.Name);
        copy->_tag = plan.Tag;
        copy->_layer = plan.InLayer;
        copy->_activeSelf = plan.Active;
        copy->_dormant = plan.Parent == None;
        copy->_local = {plan.Position, plan.Rotation, plan.Scale};
        copy->Enter(plan.Parent == None ? parent : copies[size_t(plan.Parent)], scene);
        copies.push_back(copy);
        for (const Component& component : plan.Components) {
            Orvanta::Component& made = component.Type->Make();
            made.SetEnabled(component.Enabled);
            copy->Attach(made);
        }
    }
    // Fields can refer to any object and component, so set them when all of these exist.
    for (size_t i = 0; i < copies.size(); ++i) {
        for (size_t j = 0; j < Objects[i].Components.size(); ++j) {
            const Component& plan = Objects[i].Components[j];
            Orvanta::Component& component = *copies[i]->_components[j];
            for (const Field& field : plan.Fields) {
                std::shared_ptr<void> own;
                if (!field.Value) own = ValueOf(field, int(i), plan, copies.data());
                field.Target->Kind->Set(field.Target->In(component), own ? own.get() : field.Value.get());
            }
        }
    }
    return copies;
}

}  // namespace Orvanta
