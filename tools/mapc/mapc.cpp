// Turns the drawings of maps into map files: mapc content/maps build/official-maps

#include <iostream>

#include "MapCompiler.h"
#include "core/Files.h"
#include "level/format/MapFormat.h"

using namespace Orvanta;
using namespace Orvanta;

namespace {

void Compile(const std::string& file, const std::string& into) {
    const UserLevelData map = CompileMap(Drawing(file, ReadFile(file)));
    const std::string path = PathIn(into, map.Name);
    if (FileExists(path + ".lm"))
        throw std::runtime_error(file + ":1: another map is called '" + map.Name + "'");
    ReplaceFile(path + ".lm", ToMapFile(map));
    ReplaceFile(path + ".lmmeta", ToMapFile(map.GetMetaData()));
    ReplaceFile(path + ".png", DrawThumbnail(map));
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: mapc FOLDER-WITH-DRAWINGS FOLDER-FOR-MAP-FILES\n";
        return 2;
    }
    const std::string from = arguments[1], into = arguments[2];
    int wrong = 0;
    for (const std::string& name : ListFiles(into)) DeleteFile(PathIn(into, name));  // maps that are gone
    for (const std::string& name : ListFiles(from)) {
        if (!name.ends_with(".txt")) continue;
        try {
            Compile(PathIn(from, name), into);
        } catch (const std::exception& error) {
            std::cerr << error.what() << '\n';
            ++wrong;
        }
    }
    return wrong > 0;
}
