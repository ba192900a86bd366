#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// The settings of the debug log, and other options for developers. They are posted as an event whenever their
// file, DebugSetting.txt, has changed. It has these lines:
//
//     Debug = True           False turns the log off
//     TimeStamp = TRUE
//     FileSave = TRUE        also writes the lines to DebugHistory
//     MaxClearCount = 500    how many lines are kept, to show them again after a change of Tag
//     Tag = ALL              or the tags to show: LevelSpawner; Boot
//     Open = CustomLevelUI   opens a screen of the current scene, even one that no button opens
struct DebugSetting {
    bool Debug = true;
    bool TimeStamp = true;
    bool FileSave = true;
    int MaxClearCount = 500;
    std::string Tag = "ALL";
    std::string Open;

    bool Shows(std::string_view tag) const;  // true if Tag contains this tag or ALL

    std::string ToText() const;
    // Parses the text of DebugSetting.txt. Throws std::runtime_error if a line is invalid. Settings without a
    // line have the default values above.
    static DebugSetting FromText(std::string_view text);
};

}  // namespace Orvanta
