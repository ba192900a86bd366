#pragma once

#include <memory>
#include <vector>

#include "core/TypeName.h"
#include "objects/templates/TemplateValue.h"

// Lets templates set these fields by name: `_groundHeight` is "groundHeight" in the file. Use the macro
// inside the class, after the fields. The class can be a component, or a plain struct that is the type of a
// component's field. Derived components inherit the fields.
#define TEMPLATE_FIELDS(...)                                                          \
    template <class FieldList>                                                        \
    void AddTemplateFieldsTo(FieldList& list) {                                       \
        list.Add(#__VA_ARGS__, __VA_ARGS__);                                          \
    }                                                                                 \
    struct TemplateFieldsOfThisClass {                                                \
        template <class Self>                                                         \
        TemplateFieldsOfThisClass(Self* self) {                                       \
            if (Orvanta::detail::IsDefaultInstance(self)) [[unlikely]]                \
                self->AddTemplateFieldsTo(*Orvanta::detail::fieldsOfDefaultInstance); \
        }                                                                             \
    };                                                                                \
    [[no_unique_address]] TemplateFieldsOfThisClass _templateFieldsOfThisClass{this};

// Lets templates use a component class by its name. Use it in the .cpp of the class, at namespace scope.
#define REGISTER_COMPONENT(Class)                                                                            \
    [[maybe_unused]] static const Orvanta::ComponentType& componentType##Class = Orvanta::RegisterComponent( \
        Orvanta::TypeName<Class>(), []() -> Orvanta::Component* { return new Class; });

namespace Orvanta {

class ComponentType;
const ComponentType& RegisterComponent(std::string_view name, Component* (*make)());

// The functions that read and copy the values of one type of field. They are plain function pointers, which
// need little code. This matters, because the compiler generates the code in every source file that includes
// a class with such a field.
struct TemplateFieldFunctions {
    void (*Read)(const TemplateValue& from, void* value);
    void* (*NewCopy)(void* field);  // returns a copy of the field's value
    void (*Delete)(void* value);
    void (*Set)(void* field, const void* value);

    std::shared_ptr<void> Copy(void* field) const { return {NewCopy(field), Delete}; }
};

struct TemplateField {
    std::string Name;  // the name in the file
    void* Address;
    const TemplateFieldFunctions* Functions;
};

// The fields that a template can set in one component or struct.
class TemplateFieldList {
public:
    template <class... Fields>
    void Add(std::string_view names, Fields&... fields) {
        (AddField(NextName(names), &fields, FunctionsFor<Fields>), ...);
    }
    void AddField(std::string_view name, void* field, const TemplateFieldFunctions& functions);

    const std::vector<TemplateField>& Fields() const { return _fields; }
    // Sets the fields that the record contains. The others stay unchanged.
    void SetFrom(const TemplateValue& record) const;

private:
    template <class T>
    static constexpr TemplateFieldFunctions FunctionsFor{
        [](const TemplateValue& from, void* value) { ReadValue(from, *static_cast<T*>(value)); },
        [](void* field) -> void* { return new T(*static_cast<T*>(field)); },
        [](void* value) { delete static_cast<T*>(value); },
        [](void* field, const void* value) { *static_cast<T*>(field) = *static_cast<const T*>(value); }};

    std::vector<TemplateField> _fields;
};

// Reads a record into a struct with TEMPLATE_FIELDS. The ReadValue below only calls this function. A struct
// that also accepts other values, such as a single number, needs a ReadValue of its own, which can call
// ReadFields for records.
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

// Not null while ComponentType creates the default instance of a component class, which is only inspected.
// The constructor of the default instance adds the component's fields to this list.
inline constinit TemplateFieldList* fieldsOfDefaultInstance = nullptr;

// Returns whether the object whose constructor is running is the default instance of a component class. Such
// an instance must add its fields to fieldsOfDefaultInstance. The parameter only selects this overload for
// components.
inline bool IsDefaultInstance(const volatile Component*) {
    return fieldsOfDefaultInstance;
}
// This overload is called for structs that are fields of a component. They must not add their own fields to
// fieldsOfDefaultInstance, because these don't belong to the component itself.
inline bool IsDefaultInstance(const volatile void*) {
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
