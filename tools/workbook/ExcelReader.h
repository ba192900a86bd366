#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

namespace Orvanta {

struct WorkbookSheet {
    std::string Name;
    Sheet Cells;
};

class ExcelReader {
public:
    // All sheets of a workbook, .xlsx or .xls; the first row of each names its columns. No file is an error in the log
    // and no sheets. One that can't be read throws.
    static std::vector<WorkbookSheet> ReadExcelFile(const std::string& filePath);
};

}  // namespace Orvanta
