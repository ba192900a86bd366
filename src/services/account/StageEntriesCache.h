#pragma once

#include <map>
#include <utility>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "data/modes/StageLoadingTipData.h"

namespace Orvanta {

// The player has a new record in a stage. Without an id, maybe in several, from another machine.
struct StageRecordEvent {
    std::string DocId;
};

// The stages that the backend offers, and how far the player has come in them. One opens the next; after the
// first few of the prologue, the other themes open.
class StageEntriesCache final : public Singleton<StageEntriesCache> {
public:
    using Entries = std::vector<Commons::MapEntry>;

    // Whoever asks while they are on their way waits for the same answer. Those that are known do until newer ones come.
    Task<> GetStagesAsync();
    void ClearCache();

    // In their order; none if the theme has no stage.
    Entries GetStageMapEntriesOfTheme(StageTheme theme) const;
    // None if there is no such stage.
    const Commons::MapEntry* GetStageMapEntry(const std::string& docId) const;
    const Commons::MapEntry* GetNextStageMapEntry(const std::string& docId) const;
    int GetStageOrderOfCategory(const std::string& docId) const;  // from 1; 0 if there is no such stage
    static StageTheme GetStageThemeFromDocId(const std::string& docId);

    static bool IsStageCleared(const Commons::MapEntry& stage) { return stage.myentry().score() > 0; }
    bool IsStageUnlocked(const std::string& docId) const;
    bool IsPlayableTheme(StageTheme theme) const;
    bool UnlockContentsByStage() const;
    std::string UnlockContentStageDocId() const;  // the stage that opens the rest; empty if there is none

    bool IsStageAdsFree() const;  // whoever has only begun sees no advertisements there

    // What the backend says after a run. False if it is no stage that is known here.
    bool UpdateStageMapEntry(const Commons::MapEntry& stage);
    // Once after a stage that has opened the rest of the game: the player is told so first.
    bool TakeUnlockedContents();
    // Once after that: the themes open before the player's eyes.
    bool TakeNewThemes() { return std::exchange(_hasNewThemes, false); }

private:
    Task<> CacheStages();

    struct InOrder {  // by name; those of a first run count as the prologue's last
        bool operator()(const std::string& a, const std::string& b) const {
            return std::pair(a.starts_with("FirstRun"), a) < std::pair(b.starts_with("FirstRun"), b);
        }
    };
    std::map<StageTheme, std::map<std::string, Commons::MapEntry, InOrder>> _mapEntries;
    Task<> _caching;
    bool _announceUnlockedContents = false, _hasNewThemes = false;
};

}  // namespace Orvanta
