/*
 * Adds up named values and converts the sums to text and back, without losing digits of a double.
 */
#include "Figures.h"

void Figures::Add(const std::string& name, double value, double count) {
    Sum& sum = All[name];
    sum.Total += value;
    sum.Count += count;
}

double Figures::Average(const std::string& name) const {
    const auto found = All.find(name);
    return found == All.end() || found->second.Count == 0 ? 0 : found->second.Total / found->second.Count;
}

void Figures::Write(FILE* file) const {
    for (const auto& [name, sum] : All)
        std::fprintf(file, "%.17g %.17g %s\n", sum.Total, sum.Count, name.c_str());
}

// Adds to the sums that are already there, so several files can be merged. The name comes last in
// its line because it can contain spaces.
void Figures::Read(FILE* file) {
    double total = 0, count = 0;
    char name[200];
    while (std::fscanf(file, "%lf %lf %199[^\n]", &total, &count, name) == 3) Add(name, total, count);
}
