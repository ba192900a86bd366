#pragma once

#include "core/Text.h"
#include "objects/templates/TemplateValue.h"

namespace Orvanta {

// For a template's field that names a row of a table: one that isn't there is a mistake, and says where it stands.
//
//     RowKey<DataManager::Items> _itemId;
template <const auto& Rows, class Key = int>
struct RowKey {
    Key Value{};  // until the template says which: none

    operator const Key&() const { return Value; }
};

template <const auto& Rows, class Key>
void ReadValue(const TemplateValue& from, RowKey<Rows, Key>& into) {
    ReadValue(from, into.Value);
    if (!Rows.Find(into.Value)) from.Fail(Format("{0} has no row '{1}'", Rows.Name, into.Value));
}

}  // namespace Orvanta
