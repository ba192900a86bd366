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
    // Returns all sheets of a workbook (.xlsx or .xls). The first row of each sheet names its columns. If the
    // file doesn't exist, logs an error and returns no sheets. Throws if the file can't be read.
    static std::vector<WorkbookSheet> ReadExcelFile(const std::string& filePath);
};

}  // namespace Orvanta
