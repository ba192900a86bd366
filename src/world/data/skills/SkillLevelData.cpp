#include "data/skills/SkillLevelData.h"

#include <nlohmann/json.hpp>

#include "core/Log.h"
#include "core/Vector.h"
#include "data/skills/DestructionType.h"
#include "data/tables/Table.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

// A group of skill parameters whose values have the same format.
struct ParameterKind {
    std::string_view Names;               // separated by blanks
    std::string_view Expected;            // describes valid values in error messages
    Json (*Read)(std::string_view text);  // returns null if the text is invalid
    std::string_view Table = {};          // the table whose keys the values are; empty for other values
};

template <class T>
Json ReadValue(std::string_view text) {
    T value{};
    if (!ReadCell(text, value)) return nullptr;
    if constexpr (std::is_arithmetic_v<T>) return value;
    return text;
}

Json ReadAmount(std::string_view text) {
    const Json number = ReadValue<double>(text);
    return number.is_null() || number < 0 ? Json() : number;
}

Json ReadVector(std::string_view text) {
    Vector3 vector;
    return TryParseVector3(text, vector) ? Json(text) : Json();
}

// Reads an empty list. Lists with elements aren't in a single cell: each of their values has a row of its
// own, such as "buffs.1.buff_id".
Json ReadEmptyList(std::string_view text) {
    return text == "[]" ? Json::array() : Json();
}

const ParameterKind parameterKinds[] = {
    {"acquire_delay activation_check_owner_delay boost_speed buff_duration deactivate_owner_buff_duration "
     "effect_scale entire_life_time floating_height ghost_spawn_delay hit_range_radius "
     "homing_move_speed homing_time hp_percent launch_delay life_recovery_gauge maximum_move_speed "
     "move_acceleration move_speed owner_buff_duration owner_pulling_speed respawn_interval rotate_speed "
     "search_range_radius shot_delay skill_recovery_gauge target_airborne_speed target_damage "
     "target_hp_per_damage target_knockback_speed target_pulling_speed",
        "a number without a sign", ReadAmount},
    {"gravity", "a number", ReadValue<double>},
    {"effect_tier ghost_count", "a whole number", ReadValue<int>},
    {"buff_id deactivate_owner_buff_id ghost_on_buff_id owner_buff_id", "a whole number", ReadValue<int>,
        "Buffs"},
    {"expired_recovery_gauge only_owner pulling_ground_target use_skill_after_use_item", "TRUE or FALSE",
        ReadValue<bool>},
    {"destruction_type", "A, B, C or D", ReadValue<DestructionType>},
    {"additional_other_boost_velocity additional_owner_boost_velocity explosion_size", "(x, y, z)",
        ReadVector},
    {"buffs", "[]", ReadEmptyList},
};

// Returns the kind of the parameter at a path such as "buffs.1.buff_id". Null if the parameter is unknown.
const ParameterKind* FindParameterKind(std::string_view path) {
    static const auto kindsByName = [] {
        std::unordered_map<std::string, const ParameterKind*> kinds;
        for (const ParameterKind& kind : parameterKinds)
            for (const std::string& name : Split(kind.Names, " ")) kinds[name] = &kind;
        return kinds;
    }();
    const std::string name(path.substr(path.rfind('.') + 1));  // the last step of the path
    const auto entry = kindsByName.find(name);
    return entry == kindsByName.end() ? nullptr : entry->second;
}

// Returns an element of a list if `step` is a number, else a member of an object. Creates it if it's missing.
Json& ChildAt(Json& parent, const std::string& step, std::string_view path) {
    const std::optional<int32_t> number = ParseNumber<int32_t>(step);  // the first element has the number 1
    if (!number) return parent[step];
    const size_t nextNumber = parent.size() + 1;
    if (*number < 1 || size_t(*number) > nextNumber)
        throw std::runtime_error(Format("'{0}' skips an element of its list", path));
    if (size_t(*number) == nextNumber) parent.push_back(nullptr);
    return parent[size_t(*number) - 1];
}

// Sets the value at a path such as "buffs.1.buff_id". Creates the lists and objects that contain the value if
// they are missing.
void SetAtPath(Json& parameters, std::string_view path, Json value) {
    constexpr size_t maxSteps = 8;
    const std::vector<std::string> steps = Split(path, ".");
    if (steps.size() > maxSteps) throw std::runtime_error(Format("has more than {0} steps", maxSteps));
    Json* target = &parameters;
    for (const std::string& step : steps) target = &ChildAt(*target, step, path);
    if (!target->is_null()) throw std::runtime_error(Format("'{0}' is there twice", path));
    *target = std::move(value);
}

// A row of SkillsLevelData.tsv.
struct SkillParameter {
    int SkillId = Column("skill_id").In("Skills");
    std::string Path = Column("parameter");
    std::vector<std::string> TextsByLevel = Columns("level_");  // level_1, level_2 ...
};

using SkillLevels = std::vector<Json>;  // the parameters at each level, from 1

// Returns the parameters at a level; the index of level 1 is 0. Adds this level and those below it if they
// are missing.
Json& GetOrAddLevel(SkillLevels& levels, size_t index) {
    while (levels.size() <= index) {
        const size_t level = levels.size() + 1;
        levels.push_back({{"level", level}});
    }
    return levels[index];
}

// Adds the parameter to each level for which it has a value. Throws std::runtime_error if a value is invalid.
void AddParameter(SkillLevels& levels, const SkillParameter& parameter, const ParameterKind& kind) {
    for (size_t i = 0; i < parameter.TextsByLevel.size(); ++i) {
        const std::string& text = parameter.TextsByLevel[i];
        if (text.empty()) continue;
        Json value = kind.Read(text);
        if (value.is_null())
            throw std::runtime_error(
                Format("level_{0}: '{1}' is wrong; expected {2}", i + 1, text, kind.Expected));
        SetAtPath(GetOrAddLevel(levels, i), parameter.Path, std::move(value));
    }
}

class SkillLevelTable final : public AnyTable {
public:
    SkillLevelTable() : AnyTable("SkillsLevelData", "SkillsLevelData") {}

    const SkillLevels* Find(int skillId) const {
        const auto* skills = static_cast<const Skills*>(Installed());
        return skills ? skills->Find(skillId) : nullptr;
    }

    Contents Read(const Sheet& sheet, SheetReport& report) const override {
        const auto skills = std::make_shared<Skills>();
        RecordReader reader = RecordReader::For<SkillParameter>(sheet, report);
        std::vector<SkillParameter> parameters;
        for (size_t row = 0; row < sheet.Rows(); ++row) {
            parameters.push_back(reader.Read<SkillParameter>(row));
            AddRow(sheet, row, parameters.back(), *skills, report);
        }
        if (report.IsThorough) FindMissingCells(sheet, parameters, *skills, report);
        return skills;
    }

private:
    using Skills = Dictionary<int, SkillLevels>;

    // Adds `parameter`, which was read from this row, to its skill.
    static void AddRow(const Sheet& sheet, size_t row, const SkillParameter& parameter, Skills& skills,
        SheetReport& report) {
        const std::string location = Format("{0}: {1}", sheet.Location(row), parameter.Path);
        const ParameterKind* kind = FindParameterKind(parameter.Path);
        // Report the parameter as if it were a column. CheckTables reports columns that nothing reads, so it
        // also reports unknown parameters.
        report.Columns.push_back({.Location = location, .IsRead = kind != nullptr});
        if (!kind) return;

        if (report.IsThorough && !kind->Table.empty())
            for (const std::string& key : parameter.TextsByLevel)
                report.AddReference(row, location, kind->Table, key);
        SkillLevels* levels = skills.Find(parameter.SkillId);
        if (!levels) levels = &skills.Add(parameter.SkillId, {});
        try {
            AddParameter(*levels, parameter, *kind);
        } catch (const std::exception& error) {
            report.Problems.push_back(Format("{0}: {1}", location, error.what()));
        }
    }

    // A parameter that a skill has at one level must also be there at all higher levels. Reports cells that
    // are empty although the cell of the previous level is filled.
    static void FindMissingCells(const Sheet& sheet, const std::vector<SkillParameter>& parameters,
        const Skills& skills, SheetReport& report) {
        for (size_t row = 0; row < sheet.Rows(); ++row) {
            const auto& [skillId, path, textsByLevel] = parameters[row];
            const SkillLevels* levels = skills.Find(skillId);
            if (!levels) continue;
            for (size_t i = 1; i < levels->size(); ++i) {
                const bool isMissing = textsByLevel[i].empty() && !textsByLevel[i - 1].empty();
                if (isMissing)
                    report.Problems.push_back(
                        Format("{0}: {1}: level_{2}: is empty", sheet.Location(row), path, i + 1));
            }
        }
    }
};

const SkillLevelTable skillsLevelData;

}  // namespace

const Json* DataManager::GetSkillLevelData(int skillId, int skillLevel) {
    const SkillLevels* levels = skillsLevelData.Find(skillId);
    if (!levels) {
        ConsoleLog(LogLevel::Error, Format("Invalid SkillId: {0}", skillId));
        return nullptr;
    }
    if (skillLevel < 1) return nullptr;  // a level that isn't set is 0, which is no error
    if (size_t(skillLevel) > levels->size()) {
        ConsoleLog(LogLevel::Error, Format("Invalid skillLevel: {0}", skillLevel));
        return nullptr;
    }
    return &(*levels)[size_t(skillLevel) - 1];
}

int DataManager::GetSkillLevelCount(int skillId) {
    const SkillLevels* levels = skillsLevelData.Find(skillId);
    return levels ? int(levels->size()) : 0;
}

const Json& DataManager::GetSkillParameters(int skillId, int skillLevel) {
    static const Json noParameters;
    const Json* parameters = skillId ? GetSkillLevelData(skillId, skillLevel) : nullptr;
    return parameters ? *parameters : noParameters;
}

}  // namespace Orvanta
