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

// What a line of the log is about: a class, a step, a screen. With a colour, {"Boot", {1, 0.5f, 0, 1}}, one finds it among
// others in a terminal.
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

// The log for those who build the game:
//
//     DebugPrint::Log("Open Review Popup");
//     DebugPrint::LogWarning("LevelSpawner", "Rail {0} ends at {1}", rail, cell);
//
// Only debug builds have it, and every other one when ORVANTA_LOG names the tags to show: "LevelSpawner;Boot",
// or "ALL". Without it a call costs next to nothing, since its values aren't turned into text; so hand them
// over and don't join texts yourself. What players and servers must always be told goes to ConsoleLog.
//
// In the data folder, DebugSetting.txt has the tags and the rest of what can be set. Save it while the game runs,
// and the last lines come again as it now wants them. DebugHistory keeps the lines of the last run, hidden ones
// too: all of them in ALL.txt, and those of each tag in a file of its own. A disk that fails is a line on the
// console and nothing more.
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

    // Logging itself never makes one: until the game's start has called Init, and if that decides against it,
    // nothing is logged.
    static DebugPrint& Instance();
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
        if (DebugPrint* log = Live()) log->Add(level, tag, Format(format, values...));
    }
    static DebugPrint* Live();
    void Add(LogLevel level, LogTag tag, std::string_view message);

    void Show(const Entry& entry) const;

    void OnUpdate() override;
    void OnDestroyed() override;
    void FollowSetting();
    void KeepNext();

    bool _live = false;
    DebugSetting _setting;
    std::string _settingFile, _settingText;  // as last read
    double _nextLook = 0;                    // at it
    std::string _historyFolder;
    std::vector<Entry> _last;
    std::deque<Entry> _notKept;
};

}  // namespace Orvanta
