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
    for (const Source& source : field.Sources) {
        TemplateReader reader(*this, source, {object, component.Type->Name(), field.Target->Name}, copies);
        kind.Read(reader.Value(), value.get());
        if (hasReferences) *hasReferences |= reader.HasReferences();
    }
    return value;
}

std::vector<GameObject*> TemplatePlan::Build(Scene& scene, GameObject* parent) const {
    std::vector<GameObject*> copies;
    copies.reserve(Objects.size());
    for (const Object& object : Objects) {
        const bool isRoot = object.Parent == None;
        GameObject* copy = new GameObject(object.Name);
        copy->_tag = object.Tag;
        copy->_layer = object.InLayer;
        copy->_activeSelf = object.Active;
        copy->_dormant = isRoot;
        copy->_localPose = {object.Position, object.Rotation, object.Scale};
        copy->LinkTo(isRoot ? parent : copies[size_t(object.Parent)], scene);
        copies.push_back(copy);
        for (const Component& component : object.Components) {
            Orvanta::Component& newComponent = component.Type->Make();
            newComponent.SetEnabled(component.Enabled);
            copy->Attach(newComponent);
        }
    }
    // Fields can refer to any object and component, so set them when all of these exist.
    for (size_t i = 0; i < copies.size(); ++i)
        for (size_t k = 0; k < Objects[i].Components.size(); ++k)
            SetFields(*copies[i]->_components[k], Objects[i].Components[k], int(i), copies.data());
    return copies;
}

void TemplatePlan::SetFields(
    Orvanta::Component& copy, const Component& component, int object, GameObject* const* copies) const {
    for (const Field& field : component.Fields) {
        const std::shared_ptr<void> value =
            field.Value ? field.Value : ValueOf(field, object, component, copies);
        field.Target->Kind->Set(field.Target->In(copy), value.get());
    }
}

}  // namespace Orvanta
