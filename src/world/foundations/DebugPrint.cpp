#include "foundations/DebugPrint.h"

#include <unistd.h>

#include <cmath>
#include <cstdlib>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

#ifdef NDEBUG
constexpr bool isDebugBuild = false;
#else
constexpr bool isDebugBuild = true;
#endif

PerGameInstance<Ref<DebugPrint>> instance;

void LogFileError(const std::exception& error) {
    ConsoleLog(LogLevel::Error, Format("[ERROR] DebugPrint : PrintConsole :{0}", error.what()));
}

// Adds the codes that make a terminal show the line in this colour.
std::string Colored(const std::string& line, Color tint) {
    const bool hasColor = tint != Color();
    if (!hasColor || !isatty(STDERR_FILENO)) return line;
    const auto toByte = [](float channel) { return std::lround(channel * 255); };
    return Format("\x1b[38;2;{0};{1};{2}m{3}\x1b[0m", toByte(tint.r), toByte(tint.g), toByte(tint.b), line);
}

}  // namespace

DebugPrint& DebugPrint::Instance() {
    if (!*instance) {
        GameObject& object = GameObject::Create("DebugManager");
        KeepAcrossScenes(object);
        *instance = &object.Add<DebugPrint>();
    }
    return **instance;
}

// Returns the log, or null if logging is switched off.
DebugPrint* DebugPrint::ActiveLog() {
    DebugPrint* log = GameInstance::HasCurrent() ? instance->Get() : nullptr;
    return log && log->_isActive && log->_setting.Debug ? log : nullptr;
}

void DebugPrint::Init(bool forced) {
    const char* requestedTags = std::getenv("ORVANTA_LOG");
    const bool writesLog = forced || isDebugBuild || requestedTags;
    if (!writesLog) return Object().DestroyNow();
    _isActive = true;
    _settingFile = DataFolder() + "/DebugSetting.txt";
    _historyFolder = DataFolder() + "/DebugHistory";
    DebugSetting newSetting;
    if (requestedTags) newSetting.Tag = requestedTags;
    // The tags in ORVANTA_LOG take precedence over the settings of earlier runs. For example, their lines
    // would be hidden by an old "Debug = False".
    try {
        if (requestedTags || !FileExists(_settingFile)) ReplaceFile(_settingFile, newSetting.ToText());
        DeleteFolder(_historyFolder);
        MakeFolder(_historyFolder);
    } catch (const std::exception& error) {
        LogFileError(error);
    }
    ReloadSetting();
    // If the file couldn't be replaced, ReloadSetting has read old settings. Use the requested ones anyway.
    if (requestedTags) _setting = newSetting;
}

void DebugPrint::Add(LogLevel level, LogTag tag, std::string_view message) {
    std::string line = Format("[{0}]\t{1}", tag.Text, message);
    if (_setting.TimeStamp)
        line = Format("[{0:yy/MM/dd HH:mm:ss.ffff}]\t{1}", Time().UtcNow().ToLocal(), line);
    const Entry entry{level, std::string(tag.Text), std::move(line), tag.Tint};
    Show(entry);
    if (_setting.FileSave) _unwritten.push_back(entry);
    if (int(_latest.size()) >= _setting.MaxClearCount) _latest.clear();
    _latest.push_back(entry);
}

void DebugPrint::Show(const Entry& entry) const {
    if (_setting.Shows(entry.Tag)) ConsoleLog(entry.Level, Colored(entry.Line, entry.Tint));
}

// Writes only one entry per frame to the files, so that a burst of lines doesn't delay the game.
void DebugPrint::OnUpdate() {
    if (!_isActive) return;
    if (Time().UnscaledNow() >= _nextReload) ReloadSetting();
    if (!_unwritten.empty()) WriteNextEntry();
}

void DebugPrint::OnDestroyed() {
    while (!_unwritten.empty()) WriteNextEntry();
}

// Reads DebugSetting.txt. If the file has changed, shows the latest lines again with the new settings.
void DebugPrint::ReloadSetting() {
    constexpr double secondsBetweenReloads = 1;
    _nextReload = Time().UnscaledNow() + secondsBetweenReloads;
    if (!FileExists(_settingFile)) return;
    try {
        std::string text = ReadFile(_settingFile);
        if (text == _settingText) return;
        _settingText = std::move(text);
        _setting = DebugSetting::FromText(_settingText);
        for (const Entry& entry : _latest) Show(entry);
        Post(_setting);  // for listeners, such as the one in OpenScreen.cpp
    } catch (const std::exception& error) {
        LogFileError(error);
    }
}

void DebugPrint::WriteNextEntry() {
    const Entry entry = std::move(_unwritten.front());
    _unwritten.pop_front();
    const std::string line = entry.Line + '\n';
    try {
        AppendToFile(_historyFolder + "/ALL.txt", line);
        // PathIn checks the name of the file, because a tag can contain a name that another player has
        // chosen.
        if (entry.Tag != "ALL") AppendToFile(PathIn(_historyFolder, entry.Tag + ".txt"), line);
    } catch (const std::exception& error) {
        LogFileError(error);
    }
}

}  // namespace Orvanta
