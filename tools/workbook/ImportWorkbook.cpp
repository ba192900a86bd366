/*
 * Command line entry to ImportTables. It prints problems to stderr and returns 0 on success, 1 for
 * problems or exceptions and 2 for a wrong number of arguments.
 */
#include <cstdio>
#include <exception>

#include "workbook/ImportTables.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "import-tables WORKBOOK content/tables\n");
        return 2;
    }
    try {
        const auto problems = Orvanta::ImportTables(arguments[1], arguments[2]);
        for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
        return problems.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
