#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "foundations/Singleton.h"

namespace Orvanta {

// Remembers the player's last match, or that the player was in the editor. When the player is back in the
// lobby, opens a suitable screen, such as the list of stages.
class LastPlayedModeUILoader final : public Singleton<LastPlayedModeUILoader> {
public:
    void SetLastPlayedMatch(MatchType match, std::string mapDocId) {
        _match = match;
        _mapDocId = std::move(mapDocId);
        _hasEdited = false;
    }
    void RememberEditor() {
        Clear();
        _hasEdited = true;
    }
    // Returns the id of the last match's map. Empty if the last match wasn't of type `match`.
    std::string GetLastPlayedMap(MatchType match) const { return match == _match ? _mapDocId : ""; }
    void OpenLatestModeUI() const;
    void Clear() { SetLastPlayedMatch({}, ""); }

private:
    MatchType _match{};
    std::string _mapDocId;
    bool _hasEdited = false;
};

}  // namespace Orvanta
