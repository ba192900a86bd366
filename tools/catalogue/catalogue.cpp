// Checks the content folders in ORVANTA_CONTENT, and writes them in the form in which web servers offer them
// to players: catalogue FOLDER

#include <cstdio>
#include <nlohmann/json.hpp>

#include "assets/Catalogue.h"
#include "assets/ContentFolders.h"
#include "assets/OfferedContent.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "foundations/Utils.h"
#include "program/OwnContent.h"
#include "title/ServerStatus.h"

using namespace Orvanta;

namespace {

void ListUnpublishedFiles() {
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            // Players don't get the drawings of maps, but the compiled maps.
            if (!IsDownloadAllowed(file) && !file.starts_with("maps/"))
                std::printf("Players don't get %s/%s\n", folder.c_str(), file.c_str());
}

// Writes the server status, which clients request before anything else. An existing file is kept.
void WriteStatus(const std::string& file) {
    const std::string version = Utils::GetAppVersion();
    if (!FileExists(file))
        ReplaceFile(file, WriteJson({{"ServerOpen", true}, {"AllowedVersions", Json::array({version})}}, 4));
    if (!ServerStatus::FromText(ReadFile(file)).AllowedVersions.contains(version))
        std::printf("%s doesn't let in players of this version: add \"%s\" to its AllowedVersions\n",
            file.c_str(), version.c_str());
}

int Publish(const std::string& web) {
    DataManager::Load();
    constexpr bool isForOthers = true;
    const std::vector<std::string> problems = ProblemsOfContent(isForOthers);
    for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
    if (!problems.empty()) return 1;
    OfferedContent(AddedContentFolders()).WriteTo(web + "/assets/linux");
    ListUnpublishedFiles();
    WriteStatus(web + "/assets/server_status.json");
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fputs("usage: catalogue FOLDER-OF-A-WEB-SERVER\n", stderr);
        return 2;
    }
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // The log would repeat the problems that are printed here.
    ReplaceConsoleLog([](LogLevel, std::string_view) {});
    try {
        return Publish(arguments[1]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
