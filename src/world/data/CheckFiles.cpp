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

    void Expect(std::string_view key, const auto& findLocation) {
        if (!_existingKeys.contains(std::string(key)))
            Problems.push_back(Format("{0}: there is no file content/{1}", findLocation(), key));
    }

private:
    const std::set<std::string> _existingKeys = ContentKeys();
};

bool ContainsPictures(std::string_view columnName) {
    static constexpr std::array endings = {"icon_path", "icon_frame_path", "icon_glow_path", "portrait_path",
        "bg_path", "thumbnail_path", "banner_path", "emoji_path", "sprite_path"};
    return std::ranges::any_of(
        endings, [columnName](const char* ending) { return columnName.ends_with(ending); });
}

void CheckPictures(FileCheck& check) {
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto sheet = Assets().Load<Sheet>(key);
        for (size_t column = 0; column < sheet->Columns(); ++column) {
            if (!ContainsPictures(sheet->Name(column))) continue;
            for (size_t row = 0; row < sheet->Rows(); ++row)
                if (const std::string_view picture = sheet->Cell(row, column); !picture.empty())
                    check.Expect(
                        Format("pictures/{0}", picture), [&] { return sheet->Location(row, column); });
        }
    }
}

void CheckBuffEffects(FileCheck& check) {
    for (const auto& [id, buff] : DataManager::Buffs) {
        const bool isOnScreen = buff.Type == BuffType::Blind || buff.Type == BuffType::Silence;
        if (!buff.BuffEffectPath.empty() && !isOnScreen)
            check.Expect(
                "templates/effects/" + buff.BuffEffectPath, [id = id] { return RowLocation("Buffs", id); });
    }
}

}  // namespace

std::vector<std::string> CheckFiles() {
    FileCheck check;
    const auto expectFilesIn = [&check](const auto& table, auto field, std::string_view folder = "") {
        for (const auto& [id, row] : table)
            if (!(row.*field).empty())
                check.Expect(Format("{0}{1}", folder, row.*field),
                    [&, id = id] { return RowLocation(table.File, id); });
    };
    expectFilesIn(DataManager::Sounds, &SoundData::Key);
    expectFilesIn(DataManager::SkinData, &CharacterSkinData::AssetPath);
    expectFilesIn(DataManager::SkinData, &CharacterSkinData::WinningTimeline);
    expectFilesIn(DataManager::ThemeData, &ThemeData::ThemeDataPath);
    expectFilesIn(DataManager::RoomUpgradeData, &RoomUpgradeData::RoomAssetPath);
    expectFilesIn(DataManager::EffectData, &EffectData::EffectPath, "templates/effects/");
    expectFilesIn(DataManager::EffectUIData, &EffectUIData::Path, "pictures/");
    CheckBuffEffects(check);
    CheckPictures(check);
    return std::move(check.Problems);
}

}  // namespace Orvanta
