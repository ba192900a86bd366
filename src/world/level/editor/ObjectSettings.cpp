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

using Form = MapRecords::MemberType::Form;

struct SavedField {
    MapRecords::MemberType Type;
    const void* Value;
};

SavedField FindField(const MapRecords::RecordClass& record, const void* at, std::string_view path) {
    const size_t dot = path.find('.');
    const MapRecords::RecordClass::Member* member = record.Find(path.substr(0, dot));
    if (!member) throw std::runtime_error(Format("{0} has no '{1}'", record.Name, path));
    const void* value = static_cast<const char*>(at) + member->Offset;
    if (dot == path.npos) return {member->Type, value};
    const void* inside = member->Type.Item(value, 0);
    if (!inside) throw std::runtime_error(Format("{0} has nothing in '{1}'", record.Name, path));
    return FindField(*member->Type.Class, inside, path.substr(dot + 1));
}

SavedField FindField(const InteractionSave& save, std::string_view path) {
    return std::visit(
        [path]<class Save>(const Save& one) -> SavedField {
            if constexpr (std::is_same_v<Save, std::monostate>)
                throw std::logic_error("an object without a kind has no settings");
            else
                return FindField(MapRecords::ClassOf<Save>(), &one, path);
        },
        save);
}

template <class T>
T& As(const SavedField& field) {
    return *static_cast<T*>(const_cast<void*>(field.Value));
}

std::string NameOfChoice(std::string_view value) {
    return LocalizationManager::Get("editor_choice_" + Lower(value));
}

constexpr int WalksOnly = int(NpcAIType::None), Jumps = int(NpcAIType::EnableJump),
              Attacks = int(NpcAIType::EnableAttack);

const NpcBaseData* KindOf(const InteractionSave& save) {
    const auto* creature = std::get_if<UserNpcSave>(&save);
    return creature && creature->Data ? DataManager::NpcBaseData.Find(creature->Data->NpcId) : nullptr;
}
int AllThatItCan(const NpcBaseData& kind) {
    return WalksOnly | (kind.MinJumpTime > 0 ? Jumps : 0) | (kind.MinAttackTime > 0 ? Attacks : 0);
}

std::vector<SettingChoice> RowsOf(std::string_view table) {
    std::vector<SettingChoice> choices;
    if (table == "Sides") choices = {{-90, NameOfChoice("Left")}, {90, NameOfChoice("Right")}};
    if (table == "Speeds")  // cells a second
        choices = {{1, NameOfChoice("Slowest")}, {2, NameOfChoice("Slow")}, {4, NameOfChoice("Normal")},
            {8, NameOfChoice("Fast")}, {16, NameOfChoice("Fastest")}};
    if (table == "Notes")
        for (int level = 14; level <= 56; ++level)
            choices.push_back({level, GetPitchNameFromPitchLevel(level)});
    if (table == "NpcAIType")
        choices = {{WalksOnly, NameOfChoice("Walks")}, {WalksOnly | Jumps, NameOfChoice("Jumps")},
            {WalksOnly | Attacks, NameOfChoice("Attacks")},
            {WalksOnly | Jumps | Attacks, NameOfChoice("Jumps_attacks")}};
    if (table == "Items") {
        choices.push_back({0, LocalizationManager::Get("editor_any_item")});
        for (const auto& [id, item] : DataManager::Items) choices.push_back({id, item.Name()});
    }
    if (table == "ProjectileShooterData")
        for (const auto& [id, row] : DataManager::ProjectileShooterData)
            choices.push_back({id, NameOfChoice(row.Name)});
    if (table == "PassingTurretData")
        for (const auto& [id, row] : DataManager::PassingTurretData)
            choices.push_back({id, NameOfChoice(row.Name)});
    return choices;
}

}  // namespace

std::vector<ObjectSetting> ObjectSetting::Of(InteractionType type) {
    std::vector<ObjectSetting> settings;
    for (const ObjectSettingData& row : DataManager::ObjectSettingData)
        if (row.Type == type) settings.emplace_back(row);
    return settings;
}

ObjectSetting::E ObjectSetting::Kind(const InteractionSave& save) const {
    const Form form = FindField(save, _row->Member).Type.Is;
    if (form == Form::Text) return E::Text;
    if (form == Form::Bool) return E::Switch;
    return form == Form::Enum || !_row->Choices.empty() ? E::Choice : E::Number;
}

bool ObjectSetting::Matters(const InteractionSave& save) const {
    const NpcBaseData* creature = KindOf(save);
    if (creature && _row->Member == "Data.FallDetection") return creature->RunState != NpcStateType::Fly;
    if (const auto* platform = std::get_if<UserMovingPlatformSave>(&save))
        return _row->Member == "Length" || platform->PathInfos.size() > 1;
    if (const auto* fan = std::get_if<UserWindmillSave>(&save))
        return _row->Member != "DelayLoop" || !fan->IsTriggerAction;
    return _row->Choices != "NpcAIType" || Choices(save).size() > 1;
}

std::vector<SettingChoice> ObjectSetting::Choices(const InteractionSave& save) const {
    std::vector<SettingChoice> choices = RowsOf(_row->Choices);
    if (const NpcBaseData* creature = KindOf(save); creature && _row->Choices == "NpcAIType")
        std::erase_if(
            choices, [can = AllThatItCan(*creature)](const SettingChoice& one) { return one.Value & ~can; });
    if (!_row->Choices.empty()) return choices;
    const MapRecords::MemberType type = FindField(save, _row->Member).Type;
    if (type.Is != Form::Enum) return choices;
    for (size_t value = 0; value < type.Class->EnumNames->size(); ++value) {
        const std::string_view name = (*type.Class->EnumNames)[value];
        if (!name.empty()) choices.push_back({int(value), NameOfChoice(name)});
    }
    return choices;
}

float ObjectSetting::Get(const InteractionSave& save) const {
    const SavedField field = FindField(save, _row->Member);
    if (field.Type.Is == Form::Float) return As<float>(field);
    if (_row->Choices == "NpcAIType")  // the other flags are separate settings
        return float(WalksOnly | (As<int32_t>(field) & (Jumps | Attacks)));
    return field.Type.Is == Form::Bool ? As<bool>(field) : float(As<int32_t>(field));
}

void ObjectSetting::Set(InteractionSave& save, float value) const {
    const SavedField field = FindField(save, _row->Member);
    if (_row->Step > 0)  // so that steps of 0.1 don't add up to 0.70000005
        value = std::clamp(std::round(value * 100) / 100, _row->Min, _row->Max);
    if (field.Type.Is == Form::Float)
        As<float>(field) = value;
    else if (field.Type.Is == Form::Bool)
        As<bool>(field) = value != 0;
    else
        As<int32_t>(field) = int32_t(value);
}

std::string ObjectSetting::GetText(const InteractionSave& save) const {
    return As<std::string>(FindField(save, _row->Member));
}

void ObjectSetting::SetText(InteractionSave& save, std::string text) const {
    As<std::string>(FindField(save, _row->Member)) = std::move(text);
}

InteractionSave GetDefaultSave(InteractionType type, std::string_view subType) {
    InteractionSave save;
    UserLevelData kinds;
    ForEachKind(kinds, [&]<class Save>(InteractionType kind, std::vector<Save>&) {
        if (kind == type) save = Save();
    });
    if (auto* creature = std::get_if<UserNpcSave>(&save)) creature->Data = {.NpcId = std::string(subType)};
    for (const ObjectSetting& setting : ObjectSetting::Of(type))
        if (setting.Kind(save) != ObjectSetting::E::Text) setting.Set(save, setting.Row().Start);
    if (const NpcBaseData* kind = KindOf(save))
        std::get<UserNpcSave>(save).Data->AIType = NpcAIType(AllThatItCan(*kind));
    return save;
}

}  // namespace Orvanta
