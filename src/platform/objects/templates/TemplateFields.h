#pragma once

#include <memory>
#include <vector>

#include "core/TypeName.h"
#include "objects/templates/TemplateValue.h"

// Lets templates set these fields by name: `_groundHeight` is "groundHeight" in the file. Use it inside the
// class, after the fields. Derived classes inherit the fields. Works in components, and in plain structs that
// are the type of such a field.
#define TEMPLATE_FIELDS(...)                                                  \
    template <class FieldList>                                                \
    void AddTemplateFieldsTo(FieldList& list) {                               \
        list.Add(#__VA_ARGS__, __VA_ARGS__);                                  \
    }                                                                         \
    struct TemplateFieldsOfThisClass {                                        \
        template <class Self>                                                 \
        TemplateFieldsOfThisClass(Self* self) {                               \
            if (Orvanta::detail::IsExample(self)) [[unlikely]]                \
                self->AddTemplateFieldsTo(*Orvanta::detail::fieldsOfExample); \
        }                                                                     \
    };                                                                        \
    [[no_unique_address]] TemplateFieldsOfThisClass _templateFieldsOfThisClass{this};

// Lets templates use a component class by its name. Use it in the .cpp of the class, at namespace scope.
#define REGISTER_COMPONENT(Class)                                                                            \
    [[maybe_unused]] static const Orvanta::ComponentType& componentType##Class = Orvanta::RegisterComponent( \
        Orvanta::TypeName<Class>(), []() -> Orvanta::Component* { return new Class; });

namespace Orvanta {

class ComponentType;
const ComponentType& RegisterComponent(std::string_view name, Component* (*make)());

// The functions that read and copy the values of one type of field. Plain function pointers need little code,
// which matters because the compiler generates it in every source file that includes a class with such a
// field.
struct TemplateFieldKind {
    void (*Read)(const TemplateValue& from, void* value);
    void* (*New)(void* field);  // returns a copy of the field's value
    void (*Delete)(void* value);
    void (*Set)(void* field, const void* value);

    std::shared_ptr<void> Copy(void* field) const { return {New(field), Delete}; }
};

struct TemplateField {
    std::string Name;  // the name in the file
    void* Address;
    const TemplateFieldKind* Kind;
};

// The fields that a template can set in one component or struct.
class TemplateFieldList {
public:
    template <class... Fields>
    void Add(std::string_view names, Fields&... fields) {
        (AddField(NextName(names), &fields, KindOf<Fields>), ...);
    }
    void AddField(std::string_view name, void* field, const TemplateFieldKind& kind);

    const std::vector<TemplateField>& Fields() const { return _fields; }
    // Sets the fields to the values that a record in the file has for them.
    void SetFrom(const TemplateValue& record) const;

private:
    template <class T>
    static constexpr TemplateFieldKind KindOf{
        [](const TemplateValue& from, void* value) { ReadValue(from, *static_cast<T*>(value)); },
        [](void* field) -> void* { return new T(*static_cast<T*>(field)); },
        [](void* value) { delete static_cast<T*>(value); },
        [](void* field, const void* value) { *static_cast<T*>(field) = *static_cast<const T*>(value); }};

    std::vector<TemplateField> _fields;
};

// Reads a record into a struct with TEMPLATE_FIELDS. A struct can have a ReadValue of its own that calls
// this.
template <class Struct>
void ReadFields(const TemplateValue& from, Struct& into) {
    TemplateFieldList fields;
    into.AddTemplateFieldsTo(fields);
    fields.SetFrom(from);
}

template <class Struct>
requires requires(Struct value, TemplateFieldList fields) {
    value.AddTemplateFieldsTo(fields);
}
void ReadValue(const TemplateValue& from, Struct& into) {
    ReadFields(from, into);
}

namespace detail {

// Not null while ComponentType creates the example of a component class. The constructor of the example then
// adds the component's fields to this list.
inline constinit TemplateFieldList* fieldsOfExample = nullptr;

// Returns whether an object under construction is the example of a component class, which must list its
// fields.
inline bool IsExample(const volatile Component*) {
    return fieldsOfExample;
}
// Called for structs that are fields of a component. They must not list their own fields, because these don't
// belong to the component itself.
inline bool IsExample(const volatile void*) {
    return false;
}

// Returns the names of a list of fields.
template <class Fields>
std::vector<std::string_view> NamesOf(const Fields& fields) {
    std::vector<std::string_view> names;
    for (const auto& field : fields) names.push_back(field.Name);
    return names;
}

}  // namespace detail
}  // namespace Orvanta
