#include "level/older/LevelData.h"

#include <algorithm>
#include <set>

#include "objects/GameObject.h"
#include "objects/templates/RecordFile.h"

namespace Orvanta::Older {

// ------------------------------------------------------------------------------------------- reading

void ReadValue(const TemplateValue& from, std::shared_ptr<InteractionSave>& into) {
    OldInteractionType type = OldInteractionType::InstantBoost;
    for (size_t i = 0; i < from.Count(); ++i)
        if (from.Key(i).Text() == "type") Orvanta::ReadValue(from[i], type);
    const auto as = [&]<class Save>(std::shared_ptr<Save> save) {
        Orvanta::ReadValue(from, *save);
        into = std::move(save);
    };
    if (type == OldInteractionType::Button) return as(std::make_shared<ButtonSave>());
    if (type == OldInteractionType::GoalArea) return as(std::make_shared<GoalAreaSave>());
    as(std::make_shared<InteractionSave>());
}

LevelData LevelData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        LevelData level;
        Orvanta::ReadValue(from, level);
        return level;
    });
}

template <class Save>
static void SetUpAs(GameObject& object, const InteractionSave& save) {
    const auto* own = dynamic_cast<const Save*>(&save);
    auto* reader = own ? object.Get<IFromGridObjectSave<Save>>() : nullptr;
    if (reader) reader->SetData(*own);
}

void SetUp(GameObject& object, const InteractionSave& save) {
    SetUpAs<ButtonSave>(object, save);
    SetUpAs<WirePointSave>(object, save);
}

// ------------------------------------------------------------------------------------------- what it has

bool PathBlockerSave::HasGroupID(int32_t groupID) const {
    return std::ranges::any_of(
        ConnectionInfos, [groupID](const BlockerConnectionInfo& info) { return info.GroupID == groupID; });
}

template <class Save>
static bool FileAs(Saves<Save>& list, const std::shared_ptr<InteractionSave>& save) {
    const auto own = std::dynamic_pointer_cast<Save>(save);
    if (own) list.push_back(own);
    return own != nullptr;
}

void InteractionSaveData::Add(const std::shared_ptr<InteractionSave>& save) {
    if (!FileAs(TouchDropBlockSaves, save) && !FileAs(PathBlockerSaves, save) &&
        !FileAs(WirePointSaves, save) && !FileAs(InteractionRailSaves, save))
        InteractionSaves.push_back(save);
}

Saves<InteractionSave> InteractionSaveData::GetSaveDatas() const {
    Saves<InteractionSave> all = InteractionSaves;
    const auto add = [&all](const auto& list) { all.insert(all.end(), list.begin(), list.end()); };
    add(TouchDropBlockSaves);
    add(PathBlockerSaves);
    add(WirePointSaves);
    add(InteractionRailSaves);
    return all;
}

// ------------------------------------------------------------------------------------------- counting

static const GridObjectSave* RecordOf(const GridObjectSave& save) {
    return &save;
}
static const GridObjectSave* RecordOf(const std::shared_ptr<GridObjectSave>& save) {
    return save.get();
}

// Counts the different templates, because each is loaded only once.
static int32_t CountAssets(const auto& saves) {
    std::set<std::string> names;
    for (const auto& save : saves)
        if (const GridObjectSave* record = RecordOf(save); record && !record->Reference.Name.empty())
            names.insert(record->Reference.Name);
    return int32_t(names.size());
}

int32_t InteractionSaveData::GetCount() const {
    constexpr size_t perProjectile = 5;
    std::set<std::string> lines;
    for (const auto& blocker : PathBlockerSaves)
        if (blocker && !blocker->LineReference.Name.empty()) lines.insert(blocker->LineReference.Name);
    return CountAssets(InteractionSaves) + CountAssets(TouchDropBlockSaves) + CountAssets(PathBlockerSaves) +
           CountAssets(WirePointSaves) + CountAssets(InteractionRailSaves) +
           int32_t(lines.size() + perProjectile * UsedProjectileIDs.size());
}

int32_t LevelData::GetTotalAssetCount() const {
    return int32_t(TileChunkSaves.size()) + CountAssets(TileBlockSaves) + CountAssets(WireSaves) +
           CountAssets(JumpSaves) + InteractionSaveData.GetCount() + CountAssets(DecorationSaves);
}

}  // namespace Orvanta::Older
