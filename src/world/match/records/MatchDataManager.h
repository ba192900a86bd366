#pragma once

#include <map>
#include <string>

#include "core/Json.h"
#include "foundations/Singleton.h"

namespace Orvanta {

// The id of the current match's room, and a number for each of its users. The game doesn't use this struct
// yet, so the numbers have no meaning.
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
