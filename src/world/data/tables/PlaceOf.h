#pragma once

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/tables/Sheet.h"

namespace Orvanta {

// Where the row with this key stands, "content/tables/Heroes.tsv:4: 3", for what is only seen when all tables are there.
template <class Key>
std::string PlaceOf(std::string_view file, const Key& key) {
    const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", file));
    const std::string cell = Format("{0}", key);
    for (size_t column = 0; column < sheet->Columns(); ++column)  // nearly always it is the first
        for (size_t row = 0; row < sheet->Rows(); ++row)
            if (Trim(sheet->Cell(row, column)) == cell) return Format("{0}: {1}", sheet->Place(row), cell);
    return Format("{0}: {1}", sheet->FileName(), cell);
}

}  // namespace Orvanta
