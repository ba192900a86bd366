#pragma once

#include <string>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

// A value that was found among the parameters of a skill. Players see it if SkillViewStat.tsv has a row for
// it.
struct StatFindData {
    std::string StatDataKey;  // the key of that row, such as "move_speed" or "buffs_Stun"
    // The path of the value in the skill's JSON, such as "radius" or "buffs[0].buff_duration". With it, the
    // values at two levels of the skill can be compared.
    std::string ComparableValuePath;

    friend bool operator==(const StatFindData&, const StatFindData&) = default;
};

// A skill's parameter can contain JSON objects: "buffs" is a list of them. This class finds the values in
// such an object.
class IStatFinder {
public:
    virtual ~IStatFinder() = default;

    virtual std::string TargetKey() const { return {}; }  // the name of the parameter, such as "buffs"
    // `path` is the path of the object in the skill's JSON, such as "buffs[0]".
    virtual std::vector<StatFindData> GetStatFindData(const Json& object, const std::string& path) const = 0;
};

// Finds what players can see in an entry of the skill's list "buffs": the durations of the buffs whose ids it
// contains, and its numbers. The key of a duration contains the type of the buff: "buffs_Stun". The key of a
// number contains its name: "buffs_hp_percent".
class BuffStatFinder final : public IStatFinder {
public:
    std::string TargetKey() const override { return "buffs"; }
    std::vector<StatFindData> GetStatFindData(const Json& entry, const std::string& path) const override;

private:
    std::vector<StatFindData> FindDurations(const Json& entry, const std::string& path) const;
};

}  // namespace Orvanta
