#pragma once

#include "workbook/ExcelReader.h"

namespace Orvanta {

// Workbooks as they were until 2007 (.xls).
bool IsOldWorkbook(const std::string& filePath);
std::vector<WorkbookSheet> ReadOldWorkbook(const std::string& filePath);

}  // namespace Orvanta
