#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "foundations/Singleton.h"

namespace Orvanta {

// Remembers the last match, or that the player was in the editor. Back in the lobby, opens the screen that
// belongs to it.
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
    // Returns an empty id if the last match was of another kind.
    std::string GetLastPlayedMap(MatchType match) const { return match == _match ? _mapDocId : ""; }
    void OpenLatestModeUI() const;
    void Clear() { SetLastPlayedMatch({}, ""); }

private:
    MatchType _match{};
    std::string _mapDocId;
    bool _hasEdited = false;
};

}  // namespace Orvanta
