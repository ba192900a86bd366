#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Replaces the text tables that have the names of the workbook's sheets. The sheets are checked like text
// tables. If one has an error, no table is replaced. Returns the errors.
std::vector<std::string> ImportTables(const std::string& workbook, const std::string& tablesFolder);

}  // namespace Orvanta
