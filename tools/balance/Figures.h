#pragma once

#include <cstdio>
#include <map>
#include <string>

// What many matches have shown: named sums, each with how often something was added to it.
class Figures {
public:
    struct Sum {
        double Total = 0, Count = 0;
    };
    std::map<std::string, Sum> All;

    void Add(const std::string& name, double value, double count = 1);
    double Of(const std::string& name) const;  // on average; 0 if there was none

    // A line for each.
    void Write(FILE* file) const;
    void Read(FILE* file);
};

// The first table, in its order.
struct Figure {
    const char* Name;
    int Digits;
};
inline constexpr Figure AllFigures[] = {
    {"match, s", 0},
    {"round, s", 0},
    {"rounds over within 30 s, %", 0},
    {"leader at half time wins, %", 0},
    {"lead changes a minute", 1},
    {"first death after, s", 0},
    {"then he waits, s", 0},
    {"items a minute, places 1 to 3", 1},
    {"items a minute, last", 1},
    {"time in which nothing happens, %", 0},  // for 5 seconds or longer
    {"matches with who stands for 5 s, %", 0},
    {"matches with who stands for 10 s, %", 0},
};
