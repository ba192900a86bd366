#pragma once

#include <cstdio>
#include <map>
#include <string>

// The statistics of many matches: named sums, each with the number of values in it.
class Figures {
public:
    struct Sum {
        double Total = 0, Count = 0;
    };
    std::map<std::string, Sum> All;

    void Add(const std::string& name, double value, double count = 1);
    double Average(const std::string& name) const;  // 0 if there are no values

    // The text format has one line for each sum.
    void Write(FILE* file) const;
    void Read(FILE* file);
};

// The rows of the first table in the report of `balance`.
struct ReportRow {
    const char* Name;
    int Digits;  // after the decimal point
};
inline constexpr ReportRow ReportRows[] = {
    {"match, s", 0},
    {"round, s", 0},
    {"rounds over within 30 s, %", 0},
    {"leader at half time wins, %", 0},
    {"lead changes a minute", 1},
    {"first death after, s", 0},
    {"from then to the end, s", 0},
    {"items a minute, places 1 to 3", 1},
    {"items a minute, last", 1},
    {"time in which nothing happens, %", 0},  // counts the times of at least 5 seconds without an event
    {"matches with a 5 s standstill, %", 0},
    {"matches with a 10 s standstill, %", 0},
};
