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
#include "data/tables/PlaceOf.h"

namespace Orvanta {

namespace {

class FileCheck {
public:
    std::vector<std::string> Problems;

    void Expect(std::string_view key, const auto& findPlace) {
        if (!_keys.contains(std::string(key)))
            Problems.push_back(Format("{0}: there is no file content/{1}", findPlace(), key));
    }

private:
    const std::set<std::string> _keys = ContentKeys();
};

void CheckPictures(FileCheck& check) {
    static constexpr std::array ends = {"icon_path", "icon_frame_path", "icon_glow_path", "portrait_path",
        "bg_path", "thumbnail_path", "banner_path", "emoji_path", "sprite_path"};
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto sheet = Assets().Load<Sheet>(key);
        for (size_t column = 0; column < sheet->Columns(); ++column) {
            const std::string_view name = sheet->Name(column);
            if (std::ranges::none_of(ends, [name](const char* end) { return name.ends_with(end); })) continue;
            for (size_t row = 0; row < sheet->Rows(); ++row)
                if (const std::string_view picture = sheet->Cell(row, column); !picture.empty())
                    check.Expect(Format("pictures/{0}", picture), [&] { return sheet->Place(row, column); });
        }
    }
}

}  // namespace

std::vector<std::string> CheckFiles() {
    FileCheck check;
    const auto expect = [&check](const auto& table, auto key, std::string_view folder = "") {
        for (const auto& [id, row] : table)
            if (!(row.*key).empty())
                check.Expect(
                    Format("{0}{1}", folder, row.*key), [&, id = id] { return PlaceOf(table.File, id); });
    };
    expect(DataManager::Sounds, &SoundData::Key);
    expect(DataManager::SkinData, &CharacterSkinData::AssetPath);
    expect(DataManager::SkinData, &CharacterSkinData::WinningTimeline);
    expect(DataManager::ThemeData, &ThemeData::ThemeDataPath);
    expect(DataManager::RoomUpgradeData, &RoomUpgradeData::RoomAssetPath);
    expect(DataManager::EffectData, &EffectData::EffectPath, "templates/effects/");
    expect(DataManager::EffectUIData, &EffectUIData::Path, "pictures/");
    for (const auto& [id, buff] : DataManager::Buffs) {
        const bool isOnScreen = buff.Type == BuffType::Blind || buff.Type == BuffType::Silence;
        if (!buff.BuffEffectPath.empty() && !isOnScreen)
            check.Expect(
                "templates/effects/" + buff.BuffEffectPath, [id = id] { return PlaceOf("Buffs", id); });
    }
    CheckPictures(check);
    return std::move(check.Problems);
}

}  // namespace Orvanta
