#pragma once

#include "core/Text.h"
#include "objects/templates/TemplateValue.h"

namespace Orvanta {

// A field of a template that refers to a table row by its key. If the table has no such row, reading the
// template throws an error that says where the key is.
//
//     RowKey<DataManager::Items> _itemId;
template <const auto& Rows, class Key = int>
struct RowKey {
    Key Value{};  // keeps this default if the template doesn't set the field

    operator const Key&() const { return Value; }
};

template <const auto& Rows, class Key>
void ReadValue(const TemplateValue& from, RowKey<Rows, Key>& into) {
    ReadValue(from, into.Value);
    if (!Rows.Find(into.Value)) from.Fail(Format("{0} has no row '{1}'", Rows.Name, into.Value));
}

}  // namespace Orvanta
