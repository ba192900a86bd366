#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// A component class that templates can use by its name, with the fields that they can set.
class ComponentType {
public:
    struct Field {
        std::string Name;
        ptrdiff_t Offset;  // in bytes, from the start of the component
        const TemplateFieldFunctions* Functions;

        void* AddressIn(Component& component) const {
            return reinterpret_cast<std::byte*>(&component) + Offset;
        }
    };

    static const ComponentType* Find(std::string_view name);
    static std::vector<const ComponentType*> All();  // sorted by name

    std::string_view Name() const { return _name; }
    Component& Make() const { return *_make(); }

    const Field* FindField(std::string_view name) const;
    const std::vector<Field>& Fields() const {
        InspectOnce();
        return _fields;
    }
    // A component of this class that belongs to no object and counts as destroyed. It shows the default
    // values of the fields and, with a dynamic_cast, the base classes.
    Component& DefaultInstance() const {
        InspectOnce();
        return *_defaultInstance;
    }

private:
    friend const ComponentType& RegisterComponent(std::string_view name, Component* (*make)());

    ComponentType(std::string_view name, Component* (*make)()) : _name(name), _make(make) {}
    std::vector<Field> FindFields(const Component& defaultInstance, const TemplateFieldList& fieldList) const;
    void InspectOnce() const;  // sets _defaultInstance and _fields

    std::string_view _name;
    Component* (*_make)();
    mutable Component* _defaultInstance = nullptr;
    mutable std::vector<Field> _fields;
};

}  // namespace Orvanta
