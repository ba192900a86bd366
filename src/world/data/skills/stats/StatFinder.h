#pragma once

#include <string>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

// A parameter that may be worth showing, and where it stands among those of a level.
struct StatFindData {
    std::string StatDataKey;          // see SkillViewStatData
    std::string ComparableValuePath;  // "radius", "damage[1]" or "buffs[0].buff_duration"

    friend bool operator==(const StatFindData&, const StatFindData&) = default;
};

// Looks into parameters that are records themselves.
class IStatFinder {
public:
    virtual ~IStatFinder() = default;

    virtual std::string TargetKey() const { return {}; }  // the parameter
    virtual std::vector<StatFindData> GetStatFindData(const Json& record, const std::string& path) const = 0;
};

// How long a buff lasts, by its type: "buffs_Stun".
class BuffStatFinder final : public IStatFinder {
public:
    std::string TargetKey() const override { return "buffs"; }
    std::vector<StatFindData> GetStatFindData(const Json& buff, const std::string& path) const override;
};

// What else a buff says of itself, and of what comes with it: "buffs_hp_percent".
class BuffNumberFinder final : public IStatFinder {
public:
    std::string TargetKey() const override { return "buffs"; }
    std::vector<StatFindData> GetStatFindData(const Json& buff, const std::string& path) const override;
};

}  // namespace Orvanta
