/*
 * Works on records through their descriptions instead of their C++ types: it compares two records
 * member by member, builds the class names for map files, and fills in the member lists. The
 * comparison is recursive, since the items of lists, arrays and nested records are compared as
 * records again.
 */
#include "level/format/RecordClass.h"

#include <algorithm>

namespace Orvanta::MapRecords {

const RecordClass::Member* RecordClass::Find(std::string_view name) const {
    const auto found = std::ranges::find(Members, name, &Member::Name);
    return found == Members.end() ? nullptr : &*found;
}

static bool HaveSameItems(const MemberType& type, const void* a, const void* b) {
    const size_t count = type.Count(a);
    // Checked first, so that the loop never asks `b` for an index that it doesn't have.
    if (count != type.Count(b)) return false;
    for (size_t i = 0; i < count; ++i) {
        const void* itemOfA = type.Item(a, i);
        const void* itemOfB = type.Item(b, i);
        const bool areBothEmpty = !itemOfA && !itemOfB;
        if (areBothEmpty) continue;
        // An empty item differs from one that is present, even if that one has only default
        // values.
        if (!itemOfA || !itemOfB || !IsSame(*type.Class, itemOfA, itemOfB)) return false;
    }
    return true;
}

template <class T>
static bool HaveSameValue(const void* a, const void* b) {
    return *static_cast<const T*>(a) == *static_cast<const T*>(b);
}

static bool IsSame(const MemberType& type, const void* a, const void* b) {
    using enum MemberForm;
    switch (type.Form) {
        case Int:
        case Enum:
            // Enumerations can be read as int32_t because ClassOf asserts that they have its size.
            return HaveSameValue<int32_t>(a, b);
        case Float:
            return HaveSameValue<float>(a, b);
        case Bool:
            return HaveSameValue<bool>(a, b);
        case Text:
            return HaveSameValue<std::string>(a, b);
        default:  // lists, arrays, and records, which count as lists with one item
            return HaveSameItems(type, a, b);
    }
}

bool IsSame(const RecordClass& recordClass, const void* a, const void* b) {
    return std::ranges::all_of(recordClass.Members, [&](const RecordClass::Member& member) {
        return IsSame(member.Type, static_cast<const char*>(a) + member.Offset,
            static_cast<const char*>(b) + member.Offset);
    });
}

// Types that neither list below nor CameraMode covers keep the editor's namespace: "Grid" becomes
// "Orvanta.Engine.UserLevelEditor.Grid".
std::string NameInFiles(std::string_view type) {
    constexpr std::string_view inEngineNamespace[] = {"ModeType", "TileBlockType", "SpawnPointDirection",
        "BotTriggerType", "BotDifficultyType", "SmallBoostType", "MovingPlatformMode",
        "ConveyorBeltDirection", "SignalType", "TwoStateType", "RailObjectMode"};
    std::string name = "Orvanta.Engine.UserLevelEditor.";
    if (std::ranges::find(inEngineNamespace, type) != std::end(inEngineNamespace)) name = "Orvanta.Engine.";
    if (type == "CameraMode") name = "Orvanta.Core.";
    return name.append(type);
}

// `member` must lie inside the sample `Record`. The distance holds for every object of the class:
// for Grid, X gets 0 and Y gets 4.
void MemberCollector::AddMember(std::string_view name, const void* member, const MemberType& type) {
    const auto offset = static_cast<const char*>(member) - static_cast<const char*>(Record);
    Into.Members.push_back({name, size_t(offset), type});
}

}  // namespace Orvanta::MapRecords
