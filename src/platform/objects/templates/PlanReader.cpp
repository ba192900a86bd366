#include "objects/templates/PlanReader.h"

#include <map>

#include "core/Text.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

static std::optional<TemplateValue> FindMember(const TemplateValue& record, std::string_view name) {
    for (size_t i = 0; i < record.Count(); ++i)
        if (record.Key(i).Text() == name) return record[i];
    return {};
}

PlanReader::PlanReader(std::string fileName, std::string text) : _reader(_plan, _file, {}) {
    Json root = ParseJson(text, fileName);
    const auto file = std::make_shared<TemplateFile>(std::move(fileName), std::move(text), std::move(root));
    _file = {.File = file, .Value = &file->Root, .StartObjectIndex = TemplatePlan::None};
}

TemplatePlan PlanReader::ReadTemplate() {
    constexpr int rootIndex = 0;
    _file.StartObjectIndex = rootIndex;
    AddObject(_reader.Value(), TemplatePlan::None);
    CheckFields();
    return std::move(_plan);
}

TemplatePlan PlanReader::ReadScene() {
    const TemplateValue scene = _reader.Value();
    for (size_t i = 0; i < scene.Count(); ++i) {
        if (scene.Key(i).Text() != "objects") scene.Key(i).FailAsUnknownName({"objects"});
        const TemplateValue objects = scene[i];
        for (size_t k = 0; k < objects.Count(); ++k) AddObject(objects[k], TemplatePlan::None);
    }
    CheckFields();
    return std::move(_plan);
}

TemplatePlan::PlannedObject& PlanReader::ObjectAt(int index) {
    return _plan.Objects[size_t(index)];
}

void PlanReader::AddObject(const TemplateValue& from, int parentIndex) {
    const std::optional<TemplateValue> includedTemplate = FindMember(from, "template");
    const std::optional<TemplateValue> name = FindMember(from, "name");
    _reader.PlaceForErrors = {.Object = parentIndex};  // the object itself isn't in the plan yet
    CheckObjectLimit(1, from);
    // Both branches below add the object at this index. A template also adds its children, after the object.
    const int objectIndex = int(_plan.Objects.size());
    if (includedTemplate)
        IncludeTemplate(*includedTemplate, parentIndex);
    else if (name)
        _plan.Objects.push_back({.Parent = parentIndex});
    else
        from.Fail("an object needs a \"name\" or a \"template\"");
    if (name) ReadValue(*name, ObjectAt(objectIndex).Name);
    ReadObjectMembers(from, objectIndex);
}

// Limits the number of objects, which grows fast if templates include templates that include others.
void PlanReader::CheckObjectLimit(size_t addedObjects, const TemplateValue& from) const {
    constexpr size_t maxObjects = 5000;
    if (_plan.Objects.size() + addedObjects > maxObjects)
        from.Fail(
            Format("a template or scene can have {0} objects, including those of its templates", maxObjects));
}

// A field can refer to another object by a path that starts at a certain object. Adds `offset` to the indices
// of these start objects.
static void ShiftIndicesInFields(TemplatePlan::PlannedObject& object, int offset) {
    for (TemplatePlan::PlannedComponent& component : object.Components)
        for (TemplatePlan::Field& field : component.Fields)
            for (TemplatePlan::Source& source : field.Sources) source.StartObjectIndex += offset;
}

// Adds the objects of another template to this plan. In the plan of the other template, the indices of
// objects start at 0, so `firstIndex` is added to all of them.
void PlanReader::IncludeTemplate(const TemplateValue& key, int parentIndex) {
    const int firstIndex = int(_plan.Objects.size());
    if (key.IsNull()) key.Fail("expected a text");  // ReadValue would accept null
    Asset<Template> included;
    ReadValue(key, included);
    CheckObjectLimit(included->Plan().Objects.size(), key);
    for (TemplatePlan::PlannedObject object : included->Plan().Objects) {
        const bool isRoot = object.Parent == TemplatePlan::None;
        object.Parent = isRoot ? parentIndex : object.Parent + firstIndex;
        ShiftIndicesInFields(object, firstIndex);
        _plan.Objects.push_back(std::move(object));
    }
}

void PlanReader::ReadObjectMembers(const TemplateValue& from, int objectIndex) {
    for (size_t i = 0; i < from.Count(); ++i) {
        _reader.PlaceForErrors = {.Object = objectIndex};
        const std::string_view key = from.Key(i).Text();
        const TemplateValue value = from[i];
        if (key == "tag")
            ReadValue(value, ObjectAt(objectIndex).Tag);
        else if (key == "layer")
            ReadValue(value, ObjectAt(objectIndex).InLayer);
        else if (key == "active")
            ReadValue(value, ObjectAt(objectIndex).Active);
        else if (key == "position")
            ReadValue(value, ObjectAt(objectIndex).Position);
        else if (key == "rotation")
            ReadValue(value, ObjectAt(objectIndex).Rotation);
        else if (key == "scale")
            ReadValue(value, ObjectAt(objectIndex).Scale);
        else if (key == "components")
            ReadComponents(value, objectIndex);
        else if (key == "children")
            for (size_t k = 0; k < value.Count(); ++k) AddObject(value[k], objectIndex);
        else if (key == "changes")
            ReadChanges(value, objectIndex);
        else if (key != "name" && key != "template")
            from.Key(i).FailAsUnknownName({"name", "template", "tag", "layer", "active", "position",
                "rotation", "scale", "components", "children", "changes"});
    }
}

// Returns the component that has this index among the components of its type. Adds the component if it is
// missing.
static TemplatePlan::PlannedComponent& FindOrAddComponent(
    std::vector<TemplatePlan::PlannedComponent>& components, const ComponentType* type, size_t indexInType) {
    size_t countOfType = 0;
    for (TemplatePlan::PlannedComponent& component : components) {
        if (component.Type != type) continue;
        if (countOfType == indexInType) return component;
        ++countOfType;
    }
    components.push_back({.Type = type});
    return components.back();
}

// Reads the list of an object's components. The object may already have components from an included template.
// Then the first listed component of a type changes the object's first component of this type, the second one
// changes its second, and so on. Components that the object doesn't have yet are added.
void PlanReader::ReadComponents(const TemplateValue& from, int objectIndex) {
    std::map<const ComponentType*, size_t> readCounts;  // how many components of each type have been read
    for (size_t i = 0; i < from.Count(); ++i) {
        const ComponentType* type = ReadComponentType(from[i]);
        if (!type) continue;  // an optional component that this program doesn't have
        const size_t indexInType = readCounts[type]++;
        _reader.PlaceForErrors.Component = type->Name();
        AddFields(from[i], FindOrAddComponent(ObjectAt(objectIndex).Components, type, indexInType));
        _reader.PlaceForErrors.Component = {};
    }
}

// Returns the class of a component. Throws if the class doesn't exist. But if the component is marked as
// optional, returns null instead, because servers don't have the classes of the client.
const ComponentType* PlanReader::ReadComponentType(const TemplateValue& component) const {
    const std::optional<TemplateValue> name = FindMember(component, "type");
    if (!name) component.Fail("a component needs a \"type\"");
    const ComponentType* type = ComponentType::Find(name->Text());
    const bool isOptional = FindMember(component, "optional").has_value();
    if (!type && !isOptional) name->Fail(Format("there is no component '{0}'", name->Text()));
    return type;
}

static TemplatePlan::Field& FindOrAddField(
    TemplatePlan::PlannedComponent& component, const ComponentType::Field* target) {
    const auto field = std::ranges::find(component.Fields, target, &TemplatePlan::Field::Target);
    if (field != component.Fields.end()) return *field;
    component.Fields.push_back({.Target = target});
    return component.Fields.back();
}

void PlanReader::AddFields(const TemplateValue& from, TemplatePlan::PlannedComponent& component) {
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::string_view name = from.Key(i).Text();
        if (name == "type" || name == "optional") continue;
        if (name == "enabled") {
            ReadValue(from[i], component.Enabled);
            continue;
        }
        const ComponentType::Field* target = component.Type->FindField(name);
        if (!target) from.Key(i).FailAsUnknownName(detail::NamesOf(component.Type->Fields()));

        // If an included template has set the field already, keep that JSON value and add the new one. Both
        // are read in this order, because the new one may set only a part of the field.
        TemplatePlan::Field& field = FindOrAddField(component, target);
        field.Sources.push_back(_reader.SourceOf(from[i]));
        // The included template may have read the value that all copies of it share. This value is outdated
        // now, and CheckFields reads it again.
        field.ValueForAllCopies = nullptr;
    }
}

void PlanReader::ReadChanges(const TemplateValue& changes, int objectIndex) {
    for (size_t i = 0; i < changes.Count(); ++i) {
        const TemplateValue path = changes.Key(i);
        _reader.PlaceForErrors = {.Object = objectIndex};  // ReadObjectMembers below changes it
        const int changedIndex = _plan.Find(path.Text(), objectIndex);
        if (changedIndex == TemplatePlan::None) path.Fail(Format("there is no object '{0}'", path.Text()));
        if (const auto name = FindMember(changes[i], "name"))
            name->Fail("\"changes\" can't rename an object");
        if (const auto otherTemplate = FindMember(changes[i], "template"))
            otherTemplate->Fail("\"changes\" can't replace an object by a template");
        ReadObjectMembers(changes[i], changedIndex);
    }
}

// Reads all fields, so that errors are found now and not when the first copy is created. Called when all
// objects are known, because fields can refer to them.
void PlanReader::CheckFields() {
    for (size_t i = 0; i < _plan.Objects.size(); ++i)
        for (TemplatePlan::PlannedComponent& component : _plan.Objects[i].Components)
            for (TemplatePlan::Field& field : component.Fields) {
                TemplatePlan::FieldValue value = _plan.ReadField(field, int(i), component);
                if (!value.HasReferences) field.ValueForAllCopies = std::move(value.Value);
            }
}

}  // namespace Orvanta
