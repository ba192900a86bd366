#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Writes each sheet of a workbook over the text table of its name, if all of them are sound: the same columns
// read them as read the text tables. Answers what is wrong.
std::vector<std::string> ImportTables(const std::string& workbook, const std::string& tablesFolder);

}  // namespace Orvanta
