#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/Color.h"
#include "core/Log.h"
#include "core/Text.h"
#include "foundations/DebugSetting.h"
#include "objects/Component.h"

namespace Orvanta {

// The subject of a line in the log, such as a class or a screen. A tag with a colour, such as
// {"Boot", {1, 0.5f, 0, 1}}, is easy to find in a terminal.
class LogTag {
public:
    template <size_t N>
    consteval LogTag(const char (&literal)[N], Color tint = {}) : Text(literal),
                                                                  Tint(tint) {
        if (Text.find('{') != Text.npos) throw "this is a message; its tag is missing";
    }
    template <class T>
    requires std::is_convertible_v<const T&, std::string_view>
    constexpr LogTag(const T& text) : Text(text) {}

    std::string_view Text;
    Color Tint;
};

// The log for developers:
//
//     DebugPrint::Log("Open Review Popup");
//     DebugPrint::LogWarning("LevelSpawner", "Rail {0} ends at {1}", rail, cell);
//
// Release builds only write it if ORVANTA_LOG names the tags to show: "LevelSpawner;Boot", or "ALL". Without
// a log, a call costs next to nothing, because its arguments aren't formatted. So pass the values themselves,
// not a text that is made of them. Messages that users and operators must see in every build go to
// ConsoleLog.
//
// DebugSetting.txt in the data folder has the tags and other settings. When this file is saved while the game
// runs, the latest lines are shown again with the new settings. The folder DebugHistory has all lines since
// the last start, including hidden ones: in ALL.txt, and in a file for each tag. If a file can't be written,
// this only causes an error on the console.
class DebugPrint final : public Component {
public:
    static void Log(std::string_view message) { Write(LogLevel::Info, LogTag("ALL"), message); }
    static void LogWarning(std::string_view message) { Write(LogLevel::Warning, LogTag("ALL"), message); }
    static void LogError(std::string_view message) { Write(LogLevel::Error, LogTag("ALL"), message); }

    template <class... Values>
    static void Log(LogTag tag, std::string_view format, const Values&... values) {
        Write(LogLevel::Info, tag, format, values...);
    }
    template <class... Values>
    static void LogWarning(LogTag tag, std::string_view format, const Values&... values) {
        Write(LogLevel::Warning, tag, format, values...);
    }
    template <class... Values>
    static void LogError(LogTag tag, std::string_view format, const Values&... values) {
        Write(LogLevel::Error, tag, format, values...);
    }

    // Returns the log, and creates it on the first call. The log writes nothing until Init is called.
    static DebugPrint& Instance();
    // Starts the log, or destroys it if it isn't needed. It is needed in debug builds, if `forced` is true,
    // or if ORVANTA_LOG is set.
    void Init(bool forced);

private:
    struct Entry {
        LogLevel Level;
        std::string Tag;
        std::string Line;
        Color Tint;
    };

    template <class... Values>
    static void Write(LogLevel level, LogTag tag, std::string_view format, const Values&... values) {
        if (DebugPrint* log = ActiveLog()) log->Add(level, tag, Format(format, values...));
    }
    static DebugPrint* ActiveLog();
    void Add(LogLevel level, LogTag tag, std::string_view message);

    void Show(const Entry& entry) const;

    void OnUpdate() override;
    void OnDestroyed() override;
    void ReloadSetting();
    void WriteNextEntry();

    bool _isActive = false;
    DebugSetting _setting;
    std::string _settingFile, _settingText;  // the text that was read last
    double _nextReload = 0;                  // when to read the file again, in seconds
    std::string _historyFolder;
    std::vector<Entry> _latest;    // shown again when the settings change
    std::deque<Entry> _unwritten;  // not yet written to the files in DebugHistory
};

}  // namespace Orvanta
