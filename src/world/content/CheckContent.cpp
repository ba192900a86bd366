#include "content/CheckContent.h"

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "content/CheckPicture.h"
#include "core/Files.h"
#include "core/Text.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/theme/UserThemeData.h"
#include "objects/SceneContent.h"

namespace Orvanta {

namespace {

class ContentCheck {
public:
    std::vector<std::string> Problems;

    // Also those that the game has itself: what they are made of may be new.
    template <class T>
    void LoadEach(std::string_view folder) {
        for (const std::string& key : Assets().Keys<T>(folder)) Try([&] { Assets().Load<T>(key); });
    }

    // One file that no asset is made from.
    void Read(const std::string& path) {
        const auto is = [&path](std::string_view extension) { return path.ends_with(extension); };
        const auto read = is(".lm")                                ? CheckMap
                          : is(".lmmeta")                          ? CheckHeadOfMap
                          : is(".svg") || is(".png") || is(".jpg") ? CheckPicture
                                                                   : nullptr;
        if (!read) return;
        Try([&] {
            try {
                read(ReadFile(path));
            } catch (const std::exception& error) {
                throw std::runtime_error(Format("{0}: {1}", path, error.what()));
            }
        });
    }

private:
    static void CheckMap(std::string_view bytes) {
        const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(bytes);
        if (!level) throw std::runtime_error("there is no map in it");
        CheckTheme(LoadLevelFromData(*level));
    }
    static void CheckHeadOfMap(std::string_view bytes) {
        if (!FromMapFile<UserLevelMetaData>(bytes))
            throw std::runtime_error("there is no head of a map in it");
    }

    void Try(const std::function<void()>& check) {
        try {
            check();
        } catch (const std::exception& error) {
            Problems.push_back(error.what());
        }
    }
};

}  // namespace

std::vector<std::string> CheckContent() {
    ContentCheck check;
    check.LoadEach<Template>("templates");
    check.LoadEach<SceneContent>("scenes");
    check.LoadEach<UserThemeData>("themes");
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder)) check.Read(PathBelow(folder, file));
    return std::move(check.Problems);
}

}  // namespace Orvanta
