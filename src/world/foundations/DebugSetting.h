#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// What the log shows and keeps. It reads as it stands in its file:
//
//     Debug = True           with False nothing is logged
//     TimeStamp = TRUE
//     FileSave = TRUE        the lines go to DebugHistory as well
//     MaxClearCount = 500    how many lines a new choice of tags can show again
//     Tag = ALL              or those to show: LevelSpawner; Boot
struct DebugSetting {
    bool Debug = true;
    bool TimeStamp = true;
    bool FileSave = true;
    int MaxClearCount = 500;
    std::string Tag = "ALL";

    bool Shows(std::string_view tag) const;

    std::string ToText() const;
    // Throws for the first line that it doesn't understand. What isn't there is as above.
    static DebugSetting FromText(std::string_view text);
};

}  // namespace Orvanta
