#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "foundations/Singleton.h"

namespace Orvanta {

// Who comes back from a run or from the editor finds the screen from before.
class LastPlayedModeUILoader final : public Singleton<LastPlayedModeUILoader> {
public:
    void SetLastPlayedMatch(MatchType match, std::string mapDocId) {
        _match = match;
        _mapDocId = std::move(mapDocId);
        _hasEdited = false;
    }
    void SetLastEdited() {
        Clear();
        _hasEdited = true;
    }
    // Empty if the last match was of another kind.
    std::string GetLastPlayedMap(MatchType match) const { return match == _match ? _mapDocId : ""; }
    void OpenLatestModeUI() const;
    void Clear() { SetLastPlayedMatch({}, ""); }

private:
    MatchType _match{};
    std::string _mapDocId;
    bool _hasEdited = false;
};

}  // namespace Orvanta
