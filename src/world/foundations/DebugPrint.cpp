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

const PerGame<Ref<DebugPrint>> instance;

void ReportFailure(const std::exception& error) {
    ConsoleLog(LogLevel::Error, Format("[ERROR] DebugPrint : PrintConsole :{0}", error.what()));
}

std::string ForTerminal(const std::string& line, Color tint) {
    if (tint == Color() || !isatty(STDERR_FILENO)) return line;
    const auto channel = [](float share) { return std::lround(share * 255); };
    return Format(
        "\x1b[38;2;{0};{1};{2}m{3}\x1b[0m", channel(tint.r), channel(tint.g), channel(tint.b), line);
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

DebugPrint* DebugPrint::Live() {
    DebugPrint* log = GameInstance::HasCurrent() ? instance->Get() : nullptr;
    return log && log->_live && log->_setting.Debug ? log : nullptr;
}

void DebugPrint::Init(bool forced) {
    const char* wanted = std::getenv("ORVANTA_LOG");
    if (!forced && !isDebugBuild && !wanted) return Object().DestroyNow();
    _live = true;
    _settingFile = DataFolder() + "/DebugSetting.txt";
    _historyFolder = DataFolder() + "/DebugHistory";
    if (wanted) _setting.Tag = wanted;
    try {
        if (wanted || !FileExists(_settingFile)) ReplaceFile(_settingFile, _setting.ToText());
        DeleteFolder(_historyFolder);
        MakeFolder(_historyFolder);
    } catch (const std::exception& error) {
        ReportFailure(error);
    }
    FollowSetting();
}

void DebugPrint::Add(LogLevel level, LogTag tag, std::string_view message) {
    std::string line = Format("[{0}]\t{1}", tag.Text, message);
    if (_setting.TimeStamp)
        line = Format("[{0:yy/MM/dd HH:mm:ss.ffff}]\t{1}", Time().UtcNow().ToLocal(), line);
    const Entry entry{level, std::string(tag.Text), std::move(line), tag.Tint};
    Show(entry);
    if (_setting.FileSave) _notKept.push_back(entry);
    if (int(_last.size()) >= _setting.MaxClearCount) _last.clear();
    _last.push_back(entry);
}

void DebugPrint::Show(const Entry& entry) const {
    if (_setting.Shows(entry.Tag)) ConsoleLog(entry.Level, ForTerminal(entry.Line, entry.Tint));
}

// Writes only one entry per frame to the files, so that a burst of lines doesn't delay the game.
void DebugPrint::OnUpdate() {
    if (!_live) return;
    if (Time().UnscaledNow() >= _nextLook) FollowSetting();
    if (!_notKept.empty()) KeepNext();
}

void DebugPrint::OnDestroyed() {
    while (!_notKept.empty()) KeepNext();
}

void DebugPrint::FollowSetting() {
    _nextLook = Time().UnscaledNow() + 1;
    if (!FileExists(_settingFile)) return;
    try {
        std::string text = ReadFile(_settingFile);
        if (text == _settingText) return;
        _settingText = std::move(text);
        _setting = DebugSetting::FromText(_settingText);
        for (const Entry& entry : _last) Show(entry);
        Post(_setting);
    } catch (const std::exception& error) {
        ReportFailure(error);
    }
}

void DebugPrint::KeepNext() {
    const Entry entry = std::move(_notKept.front());
    _notKept.pop_front();
    const std::string line = entry.Line + '\n';
    try {
        AppendToFile(_historyFolder + "/ALL.txt", line);
        // PathIn is needed because a tag can contain a name that another player has chosen.
        if (entry.Tag != "ALL") AppendToFile(PathIn(_historyFolder, entry.Tag + ".txt"), line);
    } catch (const std::exception& error) {
        ReportFailure(error);
    }
}

}  // namespace Orvanta
