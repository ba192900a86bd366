#include "objects/templates/PlanReader.h"

#include "core/Text.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

namespace {
std::optional<TemplateValue> Member(const TemplateValue& record, std::string_view name) {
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
    ReadFields();
    return std::move(_plan);
}

TemplatePlan PlanReader::ReadScene() {
    const TemplateValue scene = _reader.Value();
    for (size_t i = 0; i < scene.Count(); ++i) {
        if (scene.Key(i).Text() != "objects") scene.Key(i).FailAsNoneOf({"objects"});
        for (size_t k = 0; k < scene[i].Count(); ++k) AddObject(scene[i][k], TemplatePlan::None);
    }
    ReadFields();
    return std::move(_plan);
}

TemplatePlan::Object& PlanReader::At(int object) {
    return _plan.Objects[size_t(object)];
}

void PlanReader::AddObject(const TemplateValue& from, int parent) {
    const int object = int(_plan.Objects.size());
    const std::optional<TemplateValue> included = Member(from, "template");
    const std::optional<TemplateValue> name = Member(from, "name");
    _reader.At = {parent};
    CheckRoomFor(1, from);
    if (included)
        Include(*included, parent);
    else if (name)
        _plan.Objects.push_back({.Parent = parent});
    else
        from.Fail("an object needs a name, or the template that it is a copy of");
    if (name) ReadValue(*name, At(object).Name);
    Describe(from, object);
}

// Limits the number of objects, which templates that include templates can multiply.
void PlanReader::CheckRoomFor(size_t objects, const TemplateValue& from) const {
    constexpr size_t most = 5000;
    if (_plan.Objects.size() + objects > most)
        from.Fail(Format("a template or scene has room for {0} objects, with all that it is made of", most));
}

void PlanReader::Include(const TemplateValue& key, int parent) {
    const int first = int(_plan.Objects.size());
    Asset<Template> included;
    ReadValue(key, included);
    if (!included) key.Fail("expected a text");
    CheckRoomFor(included->Plan().Objects.size(), key);
    for (TemplatePlan::Object object : included->Plan().Objects) {
        object.Parent = object.Parent == TemplatePlan::None ? parent : object.Parent + first;
        for (TemplatePlan::Component& component : object.Components)
            for (TemplatePlan::Field& field : component.Fields)
                for (TemplatePlan::Reading& reading : field.Readings) reading.Scope += first;
        _plan.Objects.push_back(std::move(object));
    }
}

void PlanReader::Describe(const TemplateValue& from, int object) {
    for (size_t i = 0; i < from.Count(); ++i) {
        _reader.At = {object};
        const std::string_view key = from.Key(i).Text();
        const TemplateValue value = from[i];
        if (key == "tag")
            ReadValue(value, At(object).Tag);
        else if (key == "layer")
            ReadValue(value, At(object).InLayer);
        else if (key == "active")
            ReadValue(value, At(object).Active);
        else if (key == "position")
            ReadValue(value, At(object).Position);
        else if (key == "rotation")
            ReadValue(value, At(object).Rotation);
        else if (key == "scale")
            ReadValue(value, At(object).Scale);
        else if (key == "components")
            AddComponents(value, object);
        else if (key == "children")
            for (size_t k = 0; k < value.Count(); ++k) AddObject(value[k], object);
        else if (key == "changes")
            Change(value, object);
        else if (key != "name" && key != "template")
            from.Key(i).FailAsNoneOf({"name", "template", "tag", "layer", "active", "position", "rotation",
                "scale", "components", "children", "changes"});
    }
}

// The first listed component of a type changes the first one of that type that the object got from an
// included template, the second the second, and so on. If the object has no more of that type, a component is
// added.
void PlanReader::AddComponents(const TemplateValue& from, int object) {
    std::vector<TemplatePlan::Component>& components = At(object).Components;
    std::vector<bool> listed(components.size());
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::optional<TemplateValue> name = Member(from[i], "type");
        if (!name) from[i].Fail("a component needs a type");
        const ComponentType* type = ComponentType::Find(name->Text());
        if (!type && Member(from[i], "optional")) continue;  // servers don't have the classes of the client
        if (!type) name->Fail(Format("there is no component '{0}'", name->Text()));
        size_t at = 0;
        while (at < listed.size() && (listed[at] || components[at].Type != type)) ++at;
        if (at == listed.size()) {
            components.push_back({type});
            listed.push_back(true);
        }
        listed[at] = true;
        _reader.At.Component = type->Name();
        AddFields(from[i], components[at]);
        _reader.At.Component = {};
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
            from.Key(i).FailAsNoneOf(names);
        }
        std::vector<TemplatePlan::Field>& fields = component.Fields;
        const auto same = [target](const TemplatePlan::Field& field) { return field.Target == target; };
        auto field = std::find_if(fields.begin(), fields.end(), same);
        if (field == fields.end()) field = fields.insert(field, {target});
        field->Readings.push_back(_reader.ReadingOf(from[i]));
        field->Value = nullptr;
    }
}

void PlanReader::Change(const TemplateValue& byPath, int object) {
    for (size_t i = 0; i < byPath.Count(); ++i) {
        _reader.At = {object};
        const int changed = _plan.Find(byPath.Key(i).Text(), object);
        if (changed == TemplatePlan::None)
            byPath.Key(i).Fail(Format("there is no object '{0}'", byPath.Key(i).Text()));
        if (const auto name = Member(byPath[i], "name")) name->Fail("its name stays");
        Describe(byPath[i], changed);
    }
}

// Called when all objects are known, because fields can refer to them.
void PlanReader::ReadFields() {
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
