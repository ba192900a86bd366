/*
 * Reads and writes single fields of an object's settings by name, as the rows of a data table
 * direct. Each row holds a path such as "Data.AIType", which FindField resolves to the type and
 * address of a field. ObjectSetting picks from that type how the field is shown and accessed: text
 * has its own pair of methods, and all other values pass through Get and Set as a float.
 * GetDefaultSave fills a new object through the same route, so a creature must have its Data
 * before any path into it is resolved.
 */
#include "level/editor/ObjectSettings.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/Text.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/npcs/HazardData.h"
#include "data/npcs/NpcData.h"
#include "level/objects/PitchLevel.h"

namespace Orvanta {

namespace {

using MapRecords::MemberForm;

// Points into the settings that were searched and owns nothing. It must not be used after those
// settings are gone or hold another kind of object.
struct SavedField {
    MapRecords::MemberType Type;
    const void* Value;

    bool Is(MemberForm form) const { return Type.Form == form; }
};

// Takes the path one name at a time. For "Data.AIType" it finds the member "Data", steps into the
// value held there, and calls itself with "AIType" and the class of that value. Without a dot, the
// whole path is the name. An unknown name throws, and so does an empty value in the middle of a
// path.
SavedField FindField(const MapRecords::RecordClass& recordClass, const void* record, std::string_view path) {
    const size_t dot = path.find('.');
    const MapRecords::RecordClass::Member* member = recordClass.Find(path.substr(0, dot));
    if (!member) throw std::runtime_error(Format("{0} has no '{1}'", recordClass.Name, path));
    // Offset counts bytes, hence the cast to a char pointer.
    const void* value = static_cast<const char*>(record) + member->Offset;
    if (dot == path.npos) return {member->Type, value};
    const void* nested = member->Type.Item(value, 0);
    if (!nested) throw std::runtime_error(Format("{0} has nothing in '{1}'", recordClass.Name, path));
    return FindField(*member->Type.Class, nested, path.substr(dot + 1));
}

SavedField FindField(const InteractionSave& save, std::string_view path) {
    return std::visit(
        [path]<class Save>(const Save& record) -> SavedField {
            // This has to be `if constexpr`, so that ClassOf isn't instantiated for
            // std::monostate.
            if constexpr (std::is_same_v<Save, std::monostate>)
                throw std::logic_error("an object without a kind has no settings");
            else
                return FindField(MapRecords::ClassOf<Save>(), &record, path);
        },
        save);
}

// Returns the value of the field. It may only be changed if the settings that contain the field aren't const.
template <class T>
T& As(const SavedField& field) {
    // Nothing checks here that T fits the field, so callers must choose it by the field's form.
    // Enumerations are accessed as int32_t.
    return *static_cast<T*>(const_cast<void*>(field.Value));
}

// "Jumps_attacks", for example, is looked up as "editor_choice_jumps_attacks".
std::string LocalizedChoice(std::string_view value) {
    return LocalizationManager::Get("editor_choice_" + Lower(value));
}

// The flags of NpcAIType that players can combine. Despite its name, NpcAIType::None is a flag too: it means
// that the creature walks. It is always set, because every creature walks.
constexpr int Walks = int(NpcAIType::None);
constexpr int Jumps = int(NpcAIType::EnableJump);
constexpr int Attacks = int(NpcAIType::EnableAttack);

// Returns null for objects that aren't creatures, and for creatures without Data. Callers then
// apply no limits that depend on the kind of creature.
const NpcBaseData* NpcDataOf(const InteractionSave& save) {
    const auto* creature = std::get_if<UserNpcSave>(&save);
    return creature && creature->Data ? DataManager::NpcBaseData.Find(creature->Data->NpcId) : nullptr;
}
// A minimum time of 0 means that this kind lacks the ability. With a MinJumpTime of 2 and a
// MinAttackTime of 0, the result is Walks | Jumps.
int PossibleBehaviours(const NpcBaseData& kind) {
    int behaviours = Walks;
    if (kind.MinJumpTime > 0) behaviours |= Jumps;
    if (kind.MinAttackTime > 0) behaviours |= Attacks;
    return behaviours;
}

std::vector<SettingChoice> MusicalNoteChoices() {
    // Both ends are included, which makes 56 - 14 + 1 = 43 notes.
    constexpr int lowestPitchLevel = 14, highestPitchLevel = 56;
    std::vector<SettingChoice> notes;
    for (int level = lowestPitchLevel; level <= highestPitchLevel; ++level)
        notes.push_back({level, GetPitchNameFromPitchLevel(level)});
    return notes;
}

std::vector<SettingChoice> ItemChoices() {
    constexpr int anyItem = 0;
    std::vector<SettingChoice> items{{anyItem, LocalizationManager::Get("editor_any_item")}};
    for (const auto& [id, item] : DataManager::Items) items.push_back({id, item.Name()});
    return items;
}

std::vector<SettingChoice> RowChoices(const auto& table) {
    std::vector<SettingChoice> choices;
    for (const auto& [id, row] : table) choices.push_back({id, LocalizedChoice(row.Name)});
    return choices;
}

// Returns the choices for a name in the column "choices" of ObjectSettingData.tsv.
std::vector<SettingChoice> ChoicesNamed(std::string_view name) {
    if (name == "Sides")  // degrees
        return {{-90, LocalizedChoice("Left")}, {90, LocalizedChoice("Right")}};
    if (name == "Speeds")  // cells a second
        return {{1, LocalizedChoice("Slowest")}, {2, LocalizedChoice("Slow")}, {4, LocalizedChoice("Normal")},
            {8, LocalizedChoice("Fast")}, {16, LocalizedChoice("Fastest")}};
    // Each value contains Walks, as do the values that Get returns, so that a stored behaviour can
    // be matched to a choice.
    if (name == "NpcAIType")
        return {{Walks, LocalizedChoice("Walks")}, {Walks | Jumps, LocalizedChoice("Jumps")},
            {Walks | Attacks, LocalizedChoice("Attacks")},
            {Walks | Jumps | Attacks, LocalizedChoice("Jumps_attacks")}};
    if (name == "Notes") return MusicalNoteChoices();
    if (name == "Items") return ItemChoices();
    if (name == "ProjectileShooterData") return RowChoices(DataManager::ProjectileShooterData);
    if (name == "PassingTurretData") return RowChoices(DataManager::PassingTurretData);
    // An unknown name gives an empty list instead of an error.
    return {};
}

// Returns the values of an enumeration. Empty for all other types.
std::vector<SettingChoice> EnumChoices(const SavedField& field) {
    std::vector<SettingChoice> choices;
    if (!field.Is(MemberForm::Enum)) return choices;
    const auto& enumNames = *field.Type.Class->EnumNames;
    for (size_t value = 0; value < enumNames.size(); ++value) {
        const std::string_view name = enumNames[value];
        // Values without a name are skipped but still counted, so the names "A", "" and "C" give
        // the choices 0 and 2.
        if (!name.empty()) choices.push_back({int(value), LocalizedChoice(name)});
    }
    return choices;
}

// The MattersTo functions return false if a setting has no effect on this object. `member` is the setting's
// column "member" in ObjectSettingData.tsv.
bool MattersTo(const UserMovingPlatformSave& platform, std::string_view member) {
    // A path with a single entry leads nowhere, so only the length of such a platform matters.
    const bool moves = platform.PathInfos.size() > 1;
    const bool concernsMovement = member != "Length";  // all other settings do
    return moves || !concernsMovement;
}
bool MattersTo(const UserWindmillSave& fan, std::string_view member) {
    const bool blowsAtIntervals = !fan.IsTriggerAction;
    const bool isInterval = member == "DelayLoop";
    return blowsAtIntervals || !isInterval;
}
bool MattersTo(const NpcBaseData& creature, std::string_view member) {
    if (member == "Data.FallDetection") return creature.RunState != NpcStateType::Fly;
    // With walking as the only behaviour, there would be nothing to choose from.
    const bool canOnlyWalk = PossibleBehaviours(creature) == Walks;
    if (member == "Data.AIType") return !canOnlyWalk;
    return true;
}

// Returns the default settings of this kind of object. Their class is that of the items in the kind's list in
// UserLevelData.
InteractionSave EmptySaveOf(InteractionType type) {
    InteractionSave save;
    // Serves only to let ForEachKind go through the kinds. Its lists are ignored, and just their
    // item type is used. If no kind matches, the result stays std::monostate, for which FindField
    // throws.
    const UserLevelData emptyMap;
    ForEachKind(emptyMap, [&]<class Save>(InteractionType kind, const std::vector<Save>&) {
        if (kind == type) save = Save();
    });
    return save;
}

}  // namespace

// The settings keep the order of the table, and each points to its row there, so the rows must
// outlive them.
std::vector<ObjectSetting> ObjectSetting::Of(InteractionType type) {
    std::vector<ObjectSetting> settings;
    for (const ObjectSettingData& row : DataManager::ObjectSettingData)
        if (row.Type == type) settings.emplace_back(row);
    return settings;
}

SettingKind ObjectSetting::Kind(const InteractionSave& save) const {
    const SavedField field = FindField(save, _row->Member);
    if (field.Is(MemberForm::Text)) return SettingKind::Text;
    if (field.Is(MemberForm::Bool)) return SettingKind::Switch;
    // A whole number becomes a choice if its row names a list, such as "Speeds", and otherwise
    // stays a number.
    const bool hasChoices = field.Is(MemberForm::Enum) || !_row->ChoicesName.empty();
    return hasChoices ? SettingKind::Choice : SettingKind::Number;
}

bool ObjectSetting::Matters(const InteractionSave& save) const {
    if (const auto* platform = std::get_if<UserMovingPlatformSave>(&save))
        return MattersTo(*platform, _row->Member);
    if (const auto* fan = std::get_if<UserWindmillSave>(&save)) return MattersTo(*fan, _row->Member);
    if (const NpcBaseData* creature = NpcDataOf(save)) return MattersTo(*creature, _row->Member);
    return true;
}

std::vector<SettingChoice> ObjectSetting::Choices(const InteractionSave& save) const {
    if (_row->ChoicesName.empty()) return EnumChoices(FindField(save, _row->Member));
    std::vector<SettingChoice> choices = ChoicesNamed(_row->ChoicesName);
    const bool isBehaviour = _row->ChoicesName == "NpcAIType";
    const NpcBaseData* creature = NpcDataOf(save);
    // Without data about the creature, all behaviours stay on offer.
    if (isBehaviour && creature) {
        const int possibleFlags = PossibleBehaviours(*creature);  // a behaviour consists of bit flags
        const auto isImpossible = [possibleFlags](const SettingChoice& choice) {
            // For a creature that can jump but not attack, Walks | Jumps | Attacks is reduced to
            // Walks | Jumps. That differs from the choice, so the choice is removed.
            const int possiblePart = choice.Value & possibleFlags;
            return possiblePart != choice.Value;
        };
        std::erase_if(choices, isImpossible);
    }
    return choices;
}

// A float holds whole numbers exactly up to 16,777,216, so the IDs that serve as choices have to
// stay within that.
float ObjectSetting::Get(const InteractionSave& save) const {
    const SavedField field = FindField(save, _row->Member);
    if (field.Is(MemberForm::Float)) return As<float>(field);
    const bool isBehaviour = _row->ChoicesName == "NpcAIType";
    if (isBehaviour)  // removes other flags, since the value must be one of the choices
        return float(Walks | (As<int32_t>(field) & (Jumps | Attacks)));
    if (field.Is(MemberForm::Bool)) return As<bool>(field) ? 1 : 0;
    return float(As<int32_t>(field));
}

void ObjectSetting::Set(InteractionSave& save, float value) const {
    const SavedField field = FindField(save, _row->Member);
    const bool isNumber = Kind(save) == SettingKind::Number;
    // Choices and switches skip this step, so callers must pass one of the offered values. For
    // numbers, 2.347 becomes 234.7, then 235, then 2.35. Clamping comes last, so that rounding
    // can't push the value past a limit. Min must not exceed Max, as std::clamp requires.
    if (isNumber) {
        const float rounded = std::round(value * 100) / 100;  // steps of 0.1 would add up to 0.70000005
        value = std::clamp(rounded, _row->Min, _row->Max);
    }
    // Integer fields drop the fraction, so 2.75 is stored as 2.
    if (field.Is(MemberForm::Float))
        As<float>(field) = value;
    else if (field.Is(MemberForm::Bool))
        As<bool>(field) = value != 0;
    else
        As<int32_t>(field) = int32_t(value);
}

// The field must be a text, so check that Kind returns SettingKind::Text before calling this or
// SetText.
std::string ObjectSetting::GetText(const InteractionSave& save) const {
    return As<std::string>(FindField(save, _row->Member));
}

void ObjectSetting::SetText(InteractionSave& save, std::string text) const {
    As<std::string>(FindField(save, _row->Member)) = std::move(text);
}

InteractionSave GetDefaultSave(InteractionType type, std::string_view subType) {
    InteractionSave save = EmptySaveOf(type);
    // Must come before the loop, because paths that begin with "Data." throw while Data is empty.
    // `subType` is ignored for other objects.
    if (auto* creature = std::get_if<UserNpcSave>(&save)) creature->Data = {.NpcId = std::string(subType)};
    // Texts have no numeric start value and keep the one from their class.
    for (const ObjectSetting& setting : ObjectSetting::Of(type))
        if (setting.Kind(save) != SettingKind::Text) setting.Set(save, setting.Definition().Start);
    // Must come after the loop, since it replaces the table's start value for the behaviour with
    // everything that this kind of creature can do. If the NpcId isn't in the table, the start
    // value stays.
    if (const NpcBaseData* kind = NpcDataOf(save))
        std::get<UserNpcSave>(save).Data->AIType = NpcAIType(PossibleBehaviours(*kind));
    return save;
}

}  // namespace Orvanta
