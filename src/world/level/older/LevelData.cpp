/*
 * Reads levels of the older format, sorts their objects into lists and counts the templates they
 * use. An object's record is read twice: TypeOf finds its type, and ReadAs then fills the class
 * chosen by that type. InteractionSaveData::Add sorts records by class, and GetSaveDatas joins the
 * lists again. SetUp hands a record to the matching component of a created object.
 */
#include "level/older/LevelData.h"

#include <algorithm>
#include <set>

#include "objects/GameObject.h"
#include "objects/templates/RecordFile.h"

namespace Orvanta::Older {

// ------------------------------------------------------------------------------------------- reading

// Objects of the older format have an OldInteractionType. Objects of maps have an InteractionType instead.
static OldInteractionType TypeOf(const TemplateValue& record) {
    OldInteractionType type = OldInteractionType::InstantBoost;  // for records without a type
    // The loop doesn't stop at a match, so the last of several "type" keys counts.
    for (size_t i = 0; i < record.Count(); ++i)
        if (record.Key(i).Text() == "type") Orvanta::ReadValue(record[i], type);
    return type;
}

template <class Save>
static std::shared_ptr<Save> ReadAs(const TemplateValue& record) {
    const auto save = std::make_shared<Save>();
    Orvanta::ReadValue(record, *save);
    return save;
}

void ReadValue(const TemplateValue& from, std::shared_ptr<InteractionSave>& into) {
    switch (TypeOf(from)) {
        case OldInteractionType::Button:
            into = ReadAs<ButtonSave>(from);
            break;
        case OldInteractionType::GoalArea:
            into = ReadAs<GoalAreaSave>(from);
            break;
        default:
            // Objects of all other types keep only the fields that InteractionSave has. A type
            // that needs more fields must get its own case above.
            into = ReadAs<InteractionSave>(from);
    }
}

LevelData LevelData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        LevelData level;
        Orvanta::ReadValue(from, level);
        return level;
    });
}

// Passes the record to the object's component that reads records of the class Save. Does nothing if the
// record has another class.
template <class Save>
static void SetUpIfType(GameObject& object, const InteractionSave& save) {
    const auto* record = dynamic_cast<const Save*>(&save);
    // The component is only searched for if the record has the right class, and an object without
    // such a component is left as it is.
    auto* reader = record ? object.Get<IFromGridObjectSave<Save>>() : nullptr;
    if (reader) reader->SetData(*record);
}

// A record of a class that isn't listed here, such as a plain InteractionSave, changes nothing.
void SetUp(GameObject& object, const InteractionSave& save) {
    SetUpIfType<ButtonSave>(object, save);
    SetUpIfType<WirePointSave>(object, save);
}

// ------------------------------------------------------------------------------------------- what it has

bool PathBlockerSave::HasGroupID(int32_t groupID) const {
    return std::ranges::any_of(
        ConnectionInfos, [groupID](const BlockerConnectionInfo& info) { return info.GroupID == groupID; });
}

// Adds the record to the list if its class is that of the list's records. Otherwise returns false.
template <class Save>
static bool AddIfType(Saves<Save>& list, const std::shared_ptr<InteractionSave>& save) {
    const auto record = std::dynamic_pointer_cast<Save>(save);
    if (record) list.push_back(record);
    return record != nullptr;
}

void InteractionSaveData::Add(const std::shared_ptr<InteractionSave>& save) {
    // The || stops at the first list that accepts the record, so no record ends up in two lists.
    const bool hasOwnList = AddIfType(TouchDropBlockSaves, save) || AddIfType(PathBlockerSaves, save) ||
                            AddIfType(WirePointSaves, save) || AddIfType(InteractionRailSaves, save);
    // A null pointer fits none of the casts and lands here too. CountAssets skips it later.
    if (!hasOwnList) InteractionSaves.push_back(save);
}

Saves<InteractionSave> InteractionSaveData::GetSaveDatas() const {
    // Copies the pointers, not the records, so a change to a returned record also shows in this
    // object. The general list comes first, so the order in which records were added isn't kept.
    Saves<InteractionSave> saves = InteractionSaves;
    const auto add = [&saves](const auto& list) { saves.insert(saves.end(), list.begin(), list.end()); };
    add(TouchDropBlockSaves);
    add(PathBlockerSaves);
    add(WirePointSaves);
    add(InteractionRailSaves);
    return saves;
}

// ------------------------------------------------------------------------------------------- counting

static const GridObjectSave* ToPointer(const GridObjectSave& save) {
    // The two overloads let CountAssets take lists of records as well as lists of shared pointers.
    return &save;
}
static const GridObjectSave* ToPointer(const std::shared_ptr<GridObjectSave>& save) {
    return save.get();
}

// Returns the number of templates that the objects use. Several objects with the same template count once.
static int32_t CountAssets(const auto& saves) {
    std::set<std::string> names;
    for (const auto& save : saves)
        if (const GridObjectSave* record = ToPointer(save); record && !record->Reference.Name.empty())
            names.insert(record->Reference.Name);
    return int32_t(names.size());
}

int32_t InteractionSaveData::GetCount() const {
    constexpr size_t assetsPerProjectile = 5;
    // Lines are counted by name in their own set, apart from the blockers' templates. For example,
    // three blockers with the templates A, A and B, which all use the line L, and two projectile
    // IDs give 2 + 1 + 5 * 2 = 13.
    std::set<std::string> lineTemplates;
    for (const auto& blocker : PathBlockerSaves)
        if (blocker && !blocker->LineReference.Name.empty())
            lineTemplates.insert(blocker->LineReference.Name);
    return CountAssets(InteractionSaves) + CountAssets(TouchDropBlockSaves) + CountAssets(PathBlockerSaves) +
           CountAssets(WirePointSaves) + CountAssets(InteractionRailSaves) +
           int32_t(lineTemplates.size() + assetsPerProjectile * UsedProjectileIDs.size());
}

int32_t LevelData::GetTotalAssetCount() const {
    // Each chunk counts as one, while the other lists count distinct names. With 4 chunks and 10
    // blocks that share 3 templates, the sum so far is 7. A name that occurs in two lists is
    // counted in both.
    return int32_t(TileChunkSaves.size()) + CountAssets(TileBlockSaves) + CountAssets(WireSaves) +
           CountAssets(JumpSaves) + InteractionSaveData.GetCount() + CountAssets(DecorationSaves);
}

}  // namespace Orvanta::Older
