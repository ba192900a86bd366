#pragma once

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/tables/Sheet.h"

namespace Orvanta {

// Returns the place of a row for error messages: file, line and key, as in "content/tables/Heroes.tsv:4: 3".
template <class Key>
std::string RowLocation(std::string_view file, const Key& key) {
    const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", file));
    const std::string keyText = Format("{0}", key);
    for (size_t column = 0; column < sheet->Columns(); ++column)  // the key is nearly always in the first one
        for (size_t row = 0; row < sheet->Rows(); ++row)
            if (Trim(sheet->Cell(row, column)) == keyText)
                return Format("{0}: {1}", sheet->Location(row), keyText);
    return Format("{0}: {1}", sheet->FileName(), keyText);
}

}  // namespace Orvanta
