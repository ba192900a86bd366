#pragma once

#include "workbook/ExcelReader.h"

namespace Orvanta {

// Reads workbooks in the format of Excel before 2007 (.xls).
bool IsOldWorkbook(const std::string& filePath);
std::vector<WorkbookSheet> ReadOldWorkbook(const std::string& filePath);

}  // namespace Orvanta
