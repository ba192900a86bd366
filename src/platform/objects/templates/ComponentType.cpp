#include "objects/templates/ComponentType.h"

#include <algorithm>
#include <stdexcept>

#include "core/AtScopeExit.h"
#include "objects/Component.h"

namespace Orvanta {

namespace {

std::unordered_map<std::string_view, ComponentType>& Types() {
    // Never freed, so that the types and their default instances stay valid until the process ends.
    static auto& types = *new std::unordered_map<std::string_view, ComponentType>;
    return types;
}

// Returns whether this name has a fixed meaning in all components of templates, so no field can have it.
bool IsReserved(std::string_view fieldName) {
    return fieldName == "type" || fieldName == "enabled" || fieldName == "optional";
}

// Creates a component, and returns it with a list of its fields. The constructor of the component adds the
// fields to the list to which fieldsOfDefaultInstance points.
std::pair<Component*, TemplateFieldList> MakeDefaultInstance(Component* (*make)()) {
    TemplateFieldList fields;
    detail::fieldsOfDefaultInstance = &fields;
    const AtScopeExit resetFields([] { detail::fieldsOfDefaultInstance = nullptr; });
    Component* instance = make();
    return {instance, std::move(fields)};
}

}  // namespace

const ComponentType& RegisterComponent(std::string_view name, Component* (*make)()) {
    const auto [type, isNew] = Types().emplace(name, ComponentType(name, make));
    if (!isNew)
        throw std::logic_error(
            "two component classes are called " + std::string(name) + "; one of them may be in a test");
    return type->second;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto type = Types().find(name);
    return type == Types().end() ? nullptr : &type->second;
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> all;
    for (const auto& [name, type] : Types()) all.push_back(&type);
    std::ranges::sort(all, {}, &ComponentType::Name);
    return all;
}

const ComponentType::Field* ComponentType::FindField(std::string_view name) const {
    for (const Field& field : Fields())
        if (field.Name == name) return &field;
    return nullptr;
}

// Returns the fields of the component class with their offsets, which are the same in all its components.
std::vector<ComponentType::Field> ComponentType::FindFields(
    const Component& defaultInstance, const TemplateFieldList& fieldList) const {
    std::vector<Field> fields;
    for (const TemplateField& field : fieldList.Fields()) {
        const bool isUsedTwice = std::ranges::count(fields, field.Name, &Field::Name) > 0;
        if (IsReserved(field.Name) || isUsedTwice)
            throw std::logic_error("the component " + std::string(_name) + " can't have a field '" +
                                   field.Name + "', because the name is reserved or used twice");
        const ptrdiff_t offset = static_cast<const std::byte*>(field.Address) -
                                 reinterpret_cast<const std::byte*>(&defaultInstance);
        fields.push_back({field.Name, offset, field.Functions});
    }
    return fields;
}

void ComponentType::InspectOnce() const {
    if (_defaultInstance) return;
    const auto [instance, fieldList] = MakeDefaultInstance(_make);
    _fields = FindFields(*instance, fieldList);
    // Mark the instance as destroyed, so that refs to it read as null. Because of the pin, it isn't deleted:
    // DefaultInstance() returns it until the process ends.
    instance->Pin();
    instance->DeleteWhenUnpinned();
    _defaultInstance = instance;
}

}  // namespace Orvanta
