#include "objects/templates/PlanReader.h"

#include "core/Text.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

namespace {
std::optional<TemplateValue> FindMember(const TemplateValue& record, std::string_view name) {
    for (size_t i = 0; i < record.Count(); ++i)
        if (record.Key(i).Text() == name) return record[i];
    return {};
}
}  // namespace

PlanReader::PlanReader(std::string fileName, std::string text) : _reader(_plan, _file, {}) {
    Json root = ParseJson(text, fileName);
    const auto file = std::make_shared<TemplateFile>(std::move(fileName), std::move(text), std::move(root));
    _file = {file, &file->Root, TemplatePlan::None};
}

TemplatePlan PlanReader::ReadTemplate() {
    _file.Scope = 0;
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

TemplatePlan::Object& PlanReader::ObjectAt(int object) {
    return _plan.Objects[size_t(object)];
}

void PlanReader::AddObject(const TemplateValue& from, int parent) {
    const int object = int(_plan.Objects.size());
    const std::optional<TemplateValue> included = FindMember(from, "template");
    const std::optional<TemplateValue> name = FindMember(from, "name");
    _reader.ErrorPlace = {parent};
    CheckObjectLimit(1, from);
    if (included)
        IncludeTemplate(*included, parent);
    else if (name)
        _plan.Objects.push_back({.Parent = parent});
    else
        from.Fail("an object needs a \"name\" or a \"template\"");
    if (name) ReadValue(*name, ObjectAt(object).Name);
    ReadObject(from, object);
}

// Limits the number of objects, which templates that include templates can multiply.
void PlanReader::CheckObjectLimit(size_t addedObjects, const TemplateValue& from) const {
    constexpr size_t maxObjects = 5000;
    if (_plan.Objects.size() + addedObjects > maxObjects)
        from.Fail(
            Format("a template or scene can have {0} objects, including those of its templates", maxObjects));
}

void PlanReader::IncludeTemplate(const TemplateValue& key, int parent) {
    const int first = int(_plan.Objects.size());
    Asset<Template> included;
    ReadValue(key, included);
    if (!included) key.Fail("expected a text");
    CheckObjectLimit(included->Plan().Objects.size(), key);
    for (TemplatePlan::Object object : included->Plan().Objects) {
        object.Parent = object.Parent == TemplatePlan::None ? parent : object.Parent + first;
        for (TemplatePlan::Component& component : object.Components)
            for (TemplatePlan::Field& field : component.Fields)
                for (TemplatePlan::Source& source : field.Sources) source.Scope += first;
        _plan.Objects.push_back(std::move(object));
    }
}

void PlanReader::ReadObject(const TemplateValue& from, int object) {
    for (size_t i = 0; i < from.Count(); ++i) {
        _reader.ErrorPlace = {object};
        const std::string_view key = from.Key(i).Text();
        const TemplateValue value = from[i];
        if (key == "tag")
            ReadValue(value, ObjectAt(object).Tag);
        else if (key == "layer")
            ReadValue(value, ObjectAt(object).InLayer);
        else if (key == "active")
            ReadValue(value, ObjectAt(object).Active);
        else if (key == "position")
            ReadValue(value, ObjectAt(object).Position);
        else if (key == "rotation")
            ReadValue(value, ObjectAt(object).Rotation);
        else if (key == "scale")
            ReadValue(value, ObjectAt(object).Scale);
        else if (key == "components")
            AddComponents(value, object);
        else if (key == "children")
            for (size_t k = 0; k < value.Count(); ++k) AddObject(value[k], object);
        else if (key == "changes")
            ReadChanges(value, object);
        else if (key != "name" && key != "template")
            from.Key(i).FailAsUnknownName({"name", "template", "tag", "layer", "active", "position",
                "rotation", "scale", "components", "children", "changes"});
    }
}

// Reads the list of an object's components. If the object already has components from an included template,
// each listed component changes the next one of the same type. If there is none left, the listed component is
// added.
void PlanReader::AddComponents(const TemplateValue& from, int object) {
    std::vector<TemplatePlan::Component>& components = ObjectAt(object).Components;
    std::vector<bool> listed(components.size());
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::optional<TemplateValue> name = FindMember(from[i], "type");
        if (!name) from[i].Fail("a component needs a \"type\"");
        const ComponentType* type = ComponentType::Find(name->Text());
        if (!type && FindMember(from[i], "optional"))
            continue;  // servers don't have the classes of the client
        if (!type) name->Fail(Format("there is no component '{0}'", name->Text()));
        size_t index = 0;
        while (index < listed.size() && (listed[index] || components[index].Type != type)) ++index;
        if (index == listed.size()) {
            components.push_back({type});
            listed.push_back(true);
        }
        listed[index] = true;
        _reader.ErrorPlace.Component = type->Name();
        AddFields(from[i], components[index]);
        _reader.ErrorPlace.Component = {};
    }
}

void PlanReader::AddFields(const TemplateValue& from, TemplatePlan::Component& component) {
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::string_view name = from.Key(i).Text();
        if (name == "type" || name == "optional") continue;
        if (name == "enabled") {
            ReadValue(from[i], component.Enabled);
            continue;
        }
        const ComponentType::Field* target = component.Type->FindField(name);
        if (!target) {
            std::vector<std::string_view> names;
            for (const ComponentType::Field& field : component.Type->Fields()) names.push_back(field.Name);
            from.Key(i).FailAsUnknownName(names);
        }
        std::vector<TemplatePlan::Field>& fields = component.Fields;
        const auto isTarget = [target](const TemplatePlan::Field& field) { return field.Target == target; };
        auto field = std::find_if(fields.begin(), fields.end(), isTarget);
        if (field == fields.end()) field = fields.insert(field, {target});
        field->Sources.push_back(_reader.SourceOf(from[i]));
        field->Value = nullptr;  // CheckFields sets it again
    }
}

void PlanReader::ReadChanges(const TemplateValue& changes, int object) {
    for (size_t i = 0; i < changes.Count(); ++i) {
        const TemplateValue path = changes.Key(i);
        _reader.ErrorPlace = {object};
        const int changed = _plan.Find(path.Text(), object);
        if (changed == TemplatePlan::None) path.Fail(Format("there is no object '{0}'", path.Text()));
        if (const auto name = FindMember(changes[i], "name"))
            name->Fail("\"changes\" can't rename an object");
        ReadObject(changes[i], changed);
    }
}

// Reads all fields, so that errors are found now and not when the first copy is created. Called when all
// objects are known, because fields can refer to them.
void PlanReader::CheckFields() {
    for (size_t i = 0; i < _plan.Objects.size(); ++i)
        for (TemplatePlan::Component& component : _plan.Objects[i].Components)
            for (TemplatePlan::Field& field : component.Fields) {
                bool hasReferences = false;
                std::shared_ptr<void> value =
                    _plan.ValueOf(field, int(i), component, nullptr, &hasReferences);
                if (!hasReferences) field.Value = std::move(value);
            }
}

}  // namespace Orvanta
