/*
 * Builds game objects from a checked plan and resolves paths between its objects. Build first
 * creates the whole hierarchy with its components and only then sets fields, either from a value
 * read in advance or by reading the sources again with the new copies at hand. The index of an
 * object in the plan is also its index among the copies, which is how references find their
 * targets.
 */
#include "objects/templates/TemplatePlan.h"

#include "core/Text.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFields.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

int TemplatePlan::Find(std::string_view path, int start) const {
    if (path == ".") return start;
    const size_t slash = path.find('/');
    const std::string_view childName = path.substr(0, slash);
    // With None as the start, -1 + 1 begins at object 0, and the parent test accepts objects
    // without a parent. The first child with the name decides; a later one with the same name
    // isn't tried.
    for (size_t i = size_t(start + 1); i < Objects.size(); ++i) {  // children come after their parent
        if (Objects[i].Parent != start || Objects[i].Name != childName) continue;
        const bool isEndOfPath = slash == path.npos;
        return isEndOfPath ? int(i) : Find(path.substr(slash + 1), int(i));
    }
    return None;
}

std::string TemplatePlan::PathOf(int objectIndex) const {
    const PlannedObject& object = Objects[size_t(objectIndex)];
    return object.Parent == None ? object.Name : Format("{0}/{1}", PathOf(object.Parent), object.Name);
}

TemplatePlan::FieldValue TemplatePlan::ReadField(
    const Field& field, int objectIndex, const PlannedComponent& component, GameObject* const* copies) const {
    const TemplateFieldFunctions& functions = *field.Target->Functions;
    void* const defaultValue = field.Target->AddressIn(component.Type->DefaultInstance());
    // Starting from a copy of the default lets a source set just a part: with the default (1, 2,
    // 3), the source [5, 6] gives (5, 6, 3), and a later source [7, 8, 9] replaces all of it.
    FieldValue value{.Value = functions.Copy(defaultValue)};
    const TemplateReader::Place place{objectIndex, component.Type->Name(), field.Target->Name};
    for (const Source& source : field.Sources) {
        TemplateReader reader(*this, source, place, copies);
        functions.Read(reader.Value(), value.Value.get());
        value.HasReferences |= reader.HasReferences();
    }
    return value;
}

std::vector<GameObject*> TemplatePlan::Build(Scene& scene, GameObject* parent) const {
    std::vector<GameObject*> copies;
    copies.reserve(Objects.size());
    for (const PlannedObject& object : Objects) {
        const bool isRoot = object.Parent == None;
        GameObject* copy = new GameObject(object.Name);
        copy->_tag = object.Tag;
        copy->_layer = object.InLayer;
        copy->_activeSelf = object.Active;
        copy->_dormant = isRoot;  // deactivates the object and its children until Lifecycle::OnBuilt
        copy->_localPose = {object.Position, object.Rotation, object.Scale};
        copy->LinkTo(isRoot ? parent : copies[size_t(object.Parent)], scene);
        copies.push_back(copy);
        for (const PlannedComponent& component : object.Components) {
            Component& componentCopy = component.Type->Make();
            componentCopy.SetEnabled(component.Enabled);
            // Components must be attached in the order of the plan, since SetFields and
            // TemplateValue::FindComponent pair planned and created components by index.
            copy->Attach(componentCopy);
        }
    }
    // Fields can refer to any object and component of the template, so they are set when all of these exist.
    for (size_t i = 0; i < copies.size(); ++i)
        for (size_t k = 0; k < Objects[i].Components.size(); ++k)
            SetFields(*copies[i]->_components[k], Objects[i].Components[k], int(i), copies.data());
    return copies;
}

void TemplatePlan::SetFields(
    Component& copy, const PlannedComponent& component, int objectIndex, GameObject* const* copies) const {
    for (const Field& field : component.Fields) {
        std::shared_ptr<void> value = field.ValueForAllCopies;
        // Without a shared value the sources are read anew, so that references point to the
        // objects of this build.
        if (!value) value = ReadField(field, objectIndex, component, copies).Value;
        field.Target->Functions->Set(field.Target->AddressIn(copy), value.get());
    }
}

}  // namespace Orvanta
