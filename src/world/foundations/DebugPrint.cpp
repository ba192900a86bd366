#include "foundations/DebugPrint.h"

#include <cstdlib>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/Peer.h"
#include "objects/Scenes.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

#ifdef NDEBUG
constexpr bool isDebugBuild = false;
#else
constexpr bool isDebugBuild = true;
#endif

const PerPeer<Ref<DebugPrint>> instance;

void ReportFailure(const std::exception& error) {
    ConsoleLog(LogLevel::Error, Format("[ERROR] DebugPrint : PrintConsole :{0}", error.what()));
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
    DebugPrint* log = Peer::HasCurrent() ? instance->Get() : nullptr;
    return log && log->_live ? log : nullptr;
}

void DebugPrint::Init(bool forced) {
    const char* wanted = std::getenv("ORVANTA_LOG");
    if (!forced && !isDebugBuild && !wanted) {
        Object().DestroyNow();
        ConsoleLog("DebugPrint Destroyed");
        return;
    }
    ConsoleLog("DebugPrint Init");
    _live = true;
    _shownTags = Split(Upper(wanted ? wanted : "ALL"), ",;", EmptyPieces::Drop);
    _folder = DataFolder() + "/DebugHistory";
    try {
        DeleteFolder(_folder);
        MakeFolder(_folder);
    } catch (const std::exception& error) {
        ReportFailure(error);
    }
}

void DebugPrint::Add(LogLevel level, std::string_view tag, std::string_view message) {
    std::string line =
        Format("[{0:yy/MM/dd HH:mm:ss.ffff}]\t[{1}]\t{2}", Time().UtcNow().ToLocal(), tag, message);
    const std::string name = Upper(tag);
    const auto shows = [&name](const std::string& shown) { return shown == "ALL" || shown == name; };
    if (std::any_of(_shownTags.begin(), _shownTags.end(), shows)) ConsoleLog(level, line);
    _notKept.push_back({std::string(tag), std::move(line += '\n')});
}

// One entry a frame, so that a burst of lines doesn't hold up the game.
void DebugPrint::OnUpdate() {
    if (!_notKept.empty()) KeepNext();
}

void DebugPrint::OnDestroyed() {
    while (!_notKept.empty()) KeepNext();
}

void DebugPrint::KeepNext() {
    const Entry entry = std::move(_notKept.front());
    _notKept.pop_front();
    try {
        AppendToFile(_folder + "/ALL.txt", entry.Line);
        // Tags are also made of names that others chose.
        if (entry.Tag != "ALL") AppendToFile(PathIn(_folder, entry.Tag + ".txt"), entry.Line);
    } catch (const std::exception& error) {
        ReportFailure(error);
    }
}

}  // namespace Orvanta
