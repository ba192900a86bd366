// Compiles the drawings of maps: mapc build/official-maps content/maps/*.txt
// The picture of a map is its photo in the folder "photos" beside the drawing, or else a generated thumbnail.

#include <filesystem>
#include <iostream>
#include <set>
#include <span>

#include "Thumbnail.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "data/DataManager.h"
#include "level/drawing/Holes.h"
#include "level/drawing/MapCompiler.h"
#include "level/format/MapFormat.h"

using namespace Orvanta;

static std::string PictureOf(const UserLevelData& map, const std::string& drawing) {
    const std::string photo = std::filesystem::path(drawing).replace_filename("photos") / (map.Name + ".png");
    return FileExists(photo) ? ReadFile(photo) : DrawThumbnail(map);
}

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "usage: mapc FOLDER-FOR-MAP-FILES DRAWING...\n";
        return 2;
    }
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // Problems in the tables aren't printed here, because the game and tools/publish print them. Tables can
    // also refer to the maps that are only created here.
    ReplaceConsoleLog([](LogLevel, std::string_view) {});
    try {
        DataManager::Load();
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    bool hasSucceeded = true;
    std::set<std::string> names;
    for (const std::string file : std::span(arguments + 2, arguments + count)) {
        try {
            const Drawing drawing(file, ReadFile(file));
            const UserLevelData map = CompileMap(drawing);
            for (const std::string& warning : WarningsAboutHoles(drawing)) std::cerr << warning << '\n';
            if (!names.insert(map.Name).second) throw DrawingError(file, 1, "another map has the same name");
            const std::string path = PathIn(arguments[1], map.Name);
            ReplaceFile(path + ".lm", ToMapFile(map));
            ReplaceFile(path + ".lmmeta", ToMapFile(map.GetMetaData()));
            ReplaceFile(path + ".png", PictureOf(map, file));
        } catch (const std::exception& error) {
            std::cerr << error.what() << '\n';
            hasSucceeded = false;
        }
    }
    return hasSucceeded ? 0 : 1;
}
