#include "data/CheckFiles.h"

#include <algorithm>
#include <array>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "data/buffs/BuffData.h"
#include "data/effects/EffectData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/maps/ThemeData.h"
#include "data/room/RoomData.h"
#include "data/sounds/SoundData.h"
#include "data/tables/RowLocation.h"

namespace Orvanta {

namespace {

class FileCheck {
public:
    std::vector<std::string> Problems;

    // Reports a problem if no file has this key. The key of a file is its path in the content folder, without
    // the extension. `findLocation` returns the location of the table row or cell that names the file.
    void ExpectFile(std::string_view key, const auto& findLocation) {
        if (!_existingKeys.contains(std::string(key)))
            Problems.push_back(Format("{0}: there is no file content/{1}", findLocation(), key));
    }

private:
    const std::set<std::string> _existingKeys = ContentKeys();
};

bool ContainsPicturePaths(std::string_view columnName) {
    static constexpr std::array endings = {"icon_path", "icon_frame_path", "icon_glow_path", "portrait_path",
        "bg_path", "thumbnail_path", "banner_path", "emoji_path", "sprite_path"};
    return std::ranges::any_of(
        endings, [columnName](const char* ending) { return columnName.ends_with(ending); });
}

void CheckPictures(FileCheck& check) {
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto sheet = Assets().Load<Sheet>(key);
        for (size_t column = 0; column < sheet->Columns(); ++column) {
            if (!ContainsPicturePaths(sheet->Name(column))) continue;
            for (size_t row = 0; row < sheet->Rows(); ++row) {
                const std::string_view picture = sheet->Cell(row, column);
                if (picture.empty()) continue;
                check.ExpectFile(
                    Format("pictures/{0}", picture), [&] { return sheet->Location(row, column); });
            }
        }
    }
}

void CheckBuffEffects(FileCheck& check) {
    for (const auto& [id, buff] : DataManager::Buffs) {
        if (!buff.HasEffectTemplate()) continue;
        check.ExpectFile(
            "templates/effects/" + buff.BuffEffectPath, [id = id] { return RowLocation("Buffs", id); });
    }
}

}  // namespace

std::vector<std::string> CheckFiles() {
    FileCheck check;
    // Reports the rows whose file is missing. `field` contains the path of the file in `folder`, without the
    // extension. By default, `folder` is the content folder.
    const auto expectFilesOf = [&check](const auto& table, auto field, std::string_view folder = "") {
        for (const auto& [id, row] : table) {
            const std::string& path = row.*field;
            if (path.empty()) continue;
            const auto findLocation = [&table, id = id] { return RowLocation(table.File, id); };
            check.ExpectFile(Format("{0}{1}", folder, path), findLocation);
        }
    };
    expectFilesOf(DataManager::Sounds, &SoundData::Key);
    expectFilesOf(DataManager::SkinData, &CharacterSkinData::AssetPath);
    expectFilesOf(DataManager::SkinData, &CharacterSkinData::WinningTimeline);
    expectFilesOf(DataManager::ThemeData, &ThemeData::ThemeDataPath);
    expectFilesOf(DataManager::RoomUpgradeData, &RoomUpgradeData::RoomAssetPath);
    expectFilesOf(DataManager::EffectData, &EffectData::EffectPath, "templates/effects/");
    expectFilesOf(DataManager::EffectUIData, &EffectUIData::Path, "pictures/");
    CheckBuffEffects(check);
    CheckPictures(check);
    return std::move(check.Problems);
}

}  // namespace Orvanta
