#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// What the log shows and keeps, and what else those who build the game can ask for. It is posted whenever its file has changed,
// where it reads as follows:
//
//     Debug = True           with False nothing is logged
//     TimeStamp = TRUE
//     FileSave = TRUE        the lines go to DebugHistory as well
//     MaxClearCount = 500    how many lines a new choice of tags can show again
//     Tag = ALL              or those to show: LevelSpawner; Boot
//     Open = CustomLevelUI   a screen of the current scene, also one that no button leads to
struct DebugSetting {
    bool Debug = true;
    bool TimeStamp = true;
    bool FileSave = true;
    int MaxClearCount = 500;
    std::string Tag = "ALL";
    std::string Open;

    bool Shows(std::string_view tag) const;

    std::string ToText() const;
    // Throws for the first line that it doesn't understand. What isn't there is as above.
    static DebugSetting FromText(std::string_view text);
};

}  // namespace Orvanta
