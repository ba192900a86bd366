#pragma once

#include <map>
#include <utility>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "data/modes/StageLoadingTipData.h"

namespace Orvanta {

// Posted when the cached stages have been updated. DocId is the stage with a new result; it's empty if all
// stages have been fetched.
struct StageRecordEvent {
    std::string DocId;
};

// Caches the stages that the backend offers, with the player's records. Clearing a stage unlocks the next
// one. Clearing the first few of the prologue unlocks the other themes.
class StageEntriesCache final : public Singleton<StageEntriesCache> {
public:
    using Entries = std::vector<Commons::MapEntry>;

    // Fetches the stages, or joins a fetch that is in progress. If there are cached stages, the task is done
    // at once, and the fetch continues in the background.
    Task<> GetStagesAsync();
    void ClearCache();

    // Returns the stages in playing order; empty if the theme has none.
    Entries GetStageMapEntriesOfTheme(StageTheme theme) const;
    // Return the stage with this id, and the one after it in the same theme. Null if there is none.
    const Commons::MapEntry* GetStageMapEntry(const std::string& docId) const;
    const Commons::MapEntry* GetNextStageMapEntry(const std::string& docId) const;
    int GetStageOrderOfCategory(const std::string& docId) const;  // from 1; 0 if there is no such stage
    static StageTheme GetStageThemeFromDocId(const std::string& docId);

    static bool IsStageCleared(const Commons::MapEntry& stage) { return stage.myentry().score() > 0; }
    bool IsStageUnlocked(const std::string& docId) const;
    bool IsPlayableTheme(StageTheme theme) const;
    bool UnlockContentsByStage() const;
    // The stage that unlocks the other themes; empty if there is none.
    std::string UnlockContentStageDocId() const;

    bool IsStageAdsFree() const;  // until more than AdsFreeStagePlayCount stages are cleared

    // Updates a stage with the backend's response to a run. Returns false if the stage isn't cached.
    bool UpdateStageMapEntry(const Commons::MapEntry& stage);
    // Returns true once after the player has unlocked the other themes, so that the lobby announces this.
    bool PopUnlockAnnouncement();
    // Returns true once after the lobby has announced the unlocked themes, so that the list of themes shows
    // an animation of it.
    bool PopUnlockAnimation() { return std::exchange(_mustShowUnlock, false); }

private:
    Task<> CacheStages();

    struct PlayingOrder {  // by id, but in the prologue, the stages of FirstRun come last
        bool operator()(const std::string& a, const std::string& b) const {
            return std::pair(a.starts_with("FirstRun"), a) < std::pair(b.starts_with("FirstRun"), b);
        }
    };
    std::map<StageTheme, std::map<std::string, Commons::MapEntry, PlayingOrder>> _mapEntries;
    Task<> _fetch;
    bool _mustAnnounceUnlock = false, _mustShowUnlock = false;
};

}  // namespace Orvanta
