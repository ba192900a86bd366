#pragma once

#include <string>
#include <vector>

// What those hear who build content of their own, in the folders of ORVANTA_CONTENT: before anybody plays by it.

namespace Orvanta {

// Each with its file. The tables are loaded by then.
std::vector<std::string> ProblemsOfContent(bool isForOthers);

// Files that nothing reads, by their folder or ending: "table/Items.tsv", "tables/Items.tsv.txt".
std::vector<std::string> FindIdleFiles();

}  // namespace Orvanta
