#pragma once

#include "objects/templates/TemplateFields.h"

namespace Orvanta::detail {

// Lets template files set the initial value of a replicated property. The field in the file is named after
// the property.
template <class Property>
class InitialValueField {
public:
    explicit InitialValueField(Property& property, const char* name) {
        if constexpr (requires(const TemplateValue& from, Value& value) { ReadValue(from, value); })
            if (fieldsOfDefaultInstance) [[unlikely]]
                fieldsOfDefaultInstance->AddField(name, &property, Functions);
    }

private:
    using Value = typename Property::Value;

    static constexpr TemplateFieldFunctions Functions{
        .Read = [](const TemplateValue& from, void* value) { ReadValue(from, *static_cast<Value*>(value)); },
        .NewCopy = [](void* property) -> void* {
            return new Value(static_cast<Property*>(property)->InitialValue());
        },
        .Delete = [](void* value) { delete static_cast<Value*>(value); },
        .Set =
            [](void* property, const void* value) {
                static_cast<Property*>(property)->SetInitialValue(*static_cast<const Value*>(value));
            }};
};

}  // namespace Orvanta::detail
