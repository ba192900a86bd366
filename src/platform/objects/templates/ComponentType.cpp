#include "objects/templates/ComponentType.h"

#include <stdexcept>

#include "objects/Component.h"

namespace Orvanta {

namespace {
std::unordered_map<std::string_view, ComponentType>& Types() {
    // Never freed, because the examples may refer to statics that are destroyed earlier.
    static auto& types = *new std::unordered_map<std::string_view, ComponentType>;
    return types;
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
    std::sort(all.begin(), all.end(),
        [](const ComponentType* a, const ComponentType* b) { return a->Name() < b->Name(); });
    return all;
}

const ComponentType::Field* ComponentType::FindField(std::string_view name) const {
    for (const Field& field : Fields())
        if (field.Name == name) return &field;
    return nullptr;
}

void ComponentType::Examine() const {
    if (_example) return;
    TemplateFieldReport report;
    const struct ReportScope {
        explicit ReportScope(TemplateFieldReport& report) { detail::fieldReport = &report; }
        ~ReportScope() { detail::fieldReport = nullptr; }
    } scope(report);
    Component* example = _make();  // its constructor adds the fields to the report
    for (const TemplateField& field : report.Fields()) {
        const auto hasSameName = [&field](const Field& other) { return other.Name == field.Name; };
        const bool isReserved = field.Name == "type" || field.Name == "enabled";
        if (isReserved || std::any_of(_fields.begin(), _fields.end(), hasSameName))
            throw std::logic_error("the component " + std::string(_name) + " can't have a field '" +
                                   field.Name + "', because the name is reserved or used twice");
        const ptrdiff_t offset =
            static_cast<std::byte*>(field.Address) - reinterpret_cast<std::byte*>(example);
        _fields.push_back({field.Name, offset, field.Kind});
    }
    example->Pin();  // keeps its memory, although it counts as destroyed from now on
    example->Retire();
    _example = example;
}

}  // namespace Orvanta
