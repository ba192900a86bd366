#pragma once

#include <map>
#include <utility>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "data/modes/StageLoadingTipData.h"

namespace Orvanta {

// Posted when the player has a new result in a stage, whose id is then in DocId. Also posted when all stages
// have been fetched; DocId is empty then.
struct StagesChangedEvent {
    std::string DocId;
};

// Caches the stages that the backend offers, with the player's records. Clearing a stage unlocks the next
// stage. Clearing the first few stages of the prologue unlocks the other themes.
class StageEntriesCache final : public Singleton<StageEntriesCache> {
public:
    using Entries = std::vector<Commons::MapEntry>;

    // Fetches the stages, or joins a fetch that is in progress. If there are cached stages, the task is done
    // at once, and the fetch continues in the background.
    Task<> GetStagesAsync();
    void ClearCache();

    // Returns the stages in playing order; empty if the theme has none.
    Entries GetStageMapEntriesOfTheme(StageTheme theme) const;
    // Returns null if there is no stage with this id.
    const Commons::MapEntry* GetStageMapEntry(const std::string& docId) const;
    // Returns the next stage in the same theme. Null if this is the theme's last stage, or if there is no
    // stage with this id.
    const Commons::MapEntry* GetNextStageMapEntry(const std::string& docId) const;
    // Returns the number of the stage in its theme: 1 for the first stage, 0 if there is no such stage.
    int GetStageOrderOfCategory(const std::string& docId) const;
    static StageTheme GetStageThemeFromDocId(const std::string& docId);

    // Returns the number of super coins in the stage. The protocol also calls them stars.
    static int CoinsIn(const Commons::MapEntry& stage) { return int(stage.maxstars()); }
    static bool IsStageCleared(const Commons::MapEntry& stage) { return stage.myentry().score() > 0; }
    bool IsStageUnlocked(const std::string& docId) const;
    bool IsPlayableTheme(StageTheme theme) const;
    // Doesn't unlock anything, but returns whether the player has unlocked the themes after the prologue.
    bool UnlockContentsByStage() const;
    // Returns the id of the stage that unlocks the themes after the prologue. Empty if there is no such
    // stage.
    std::string UnlockContentStageDocId() const;

    // Returns whether stages are played without advertisements. That ends when the player has cleared more
    // than AdsFreeStagePlayCount stages.
    bool IsStageAdsFree() const;

    // Updates a stage with the backend's response to a run. Returns false if the stage isn't cached.
    bool UpdateStageMapEntry(const Commons::MapEntry& stage);
    // Returns whether the lobby should now announce that the themes after the prologue are unlocked. Returns
    // true only once.
    bool PopUnlockAnnouncement();
    // Returns whether the list of themes should now play the unlock animation, which follows the announcement
    // in the lobby. Returns true only once.
    bool PopUnlockAnimation() { return std::exchange(_mustShowUnlock, false); }

private:
    Task<> CacheStages();

    // Sorts the stages of a theme by id. The theme Prologue also includes the stages of the theme FirstRun,
    // which come last.
    struct PlayingOrder {
        bool operator()(const std::string& a, const std::string& b) const {
            const auto sortKey = [](const std::string& id) {
                return std::pair(Lower(id).starts_with("firstrun"), id);
            };
            return sortKey(a) < sortKey(b);
        }
    };
    using StagesById = std::map<std::string, Commons::MapEntry, PlayingOrder>;
    std::map<StageTheme, StagesById> _mapEntries;
    Task<> _fetch;
    bool _mustAnnounceUnlock = false, _mustShowUnlock = false;
};

}  // namespace Orvanta
