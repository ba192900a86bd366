#pragma once

#include <map>
#include <string>

#include "core/Json.h"
#include "foundations/Singleton.h"

namespace Orvanta {

// The current match's room, and a number for each of its users.
struct MatchData {
    std::string RoomId;
    std::map<std::string, int> UserDataList;

    MatchData() = default;
    explicit MatchData(const Json& stored);
    Json GetObjectData() const;  // for storage; without UserDataList
};

class MatchDataManager final : public Singleton<MatchDataManager> {
public:
    Orvanta::MatchData MatchData;

    void Clear() { MatchData = {}; }
};

}  // namespace Orvanta
