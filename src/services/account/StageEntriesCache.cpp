/*
 * Keeps the player's stages by theme, sorted by document id, and derives from them what is
 * unlocked. GetStagesAsync fills the cache, UpdateStageMapEntry replaces one stage after a run,
 * and a sign-out empties it. The rules for unlocking are evaluated from the entries at each
 * question, so they follow every update. Only the announcement of an unlock is remembered in
 * flags.
 */
#include "account/StageEntriesCache.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "events/EventBus.h"

namespace Orvanta {

static const PermanentListener<SignOutEvent> clearStages(
    [](const SignOutEvent&) { StageEntriesCache::Instance().ClearCache(); });

// ------------------------------------------------------------------------------------------- fetching stages

// Limits the number of coins, which the protocol also calls stars. Screens show a picture for each coin, so a
// wrong number from the backend could freeze the game.
static Commons::MapEntry WithValidCoinCounts(Commons::MapEntry stage) {
    constexpr uint32_t maxCoins = 5;
    // The maximum is limited first, because the player's coins are then limited by it: 9 possible
    // and 7 collected coins become 5 and 5.
    stage.set_maxstars(std::min(stage.maxstars(), maxCoins));
    // Without this check, mutable_myentry would create an entry for a stage that has none.
    if (stage.has_myentry())
        stage.mutable_myentry()->set_supercoin(
            std::clamp(stage.myentry().supercoin(), 0, int(stage.maxstars())));
    return stage;
}

// Returns the theme with this name, which can be in upper or lower case. For FirstRun, returns Prologue,
// because the stages of FirstRun are shown as a part of the prologue.
static StageTheme ThemeFromName(const std::string& name) {
    using enum StageTheme;
    for (const StageTheme theme : {Prologue, FirstRun, AstraTech, Wonderland, FrenZ})
        if (Lower(EnumName(theme)) == Lower(name)) return theme == FirstRun ? Prologue : theme;
    // The theme is from a newer version of the game.
    ConsoleLog(LogLevel::Error, Format("Failed to parse stage theme : {0}", name));
    return Invalid;
}

// Starts a fetch unless one is still running, in which case callers share it. If stages are
// cached, the caller gets an empty task and can show them at once, and StagesChangedEvent follows
// when the fetch is done. With an empty cache, the caller gets the fetch itself, including its
// error.
Task<> StageEntriesCache::GetStagesAsync() {
    const bool isCached = !_mapEntries.empty();
    if (_fetch.Done()) _fetch = CacheStages();
    return isCached ? Task<>() : _fetch;
}

Task<> StageEntriesCache::CacheStages() {
    const auto call = FrontendServiceClient::Instance().GetStages();
    const FrontendServiceClient::Stages stages = co_await call;
    for (const auto& [themeName, stagesOfTheme] : stages) {
        const StageTheme theme = ThemeFromName(themeName);
        if (theme == StageTheme::Invalid) continue;
        // FirstRun and Prologue end up in the same sorted map. An id like "FirstRun-01" sorts
        // before "Prologue-01", so these stages come first in the order and count for the unlock.
        for (const auto& [id, stage] : stagesOfTheme)
            _mapEntries[theme].insert_or_assign(id, WithValidCoinCounts(stage));
    }
    Post(StagesChangedEvent{});
}

void StageEntriesCache::ClearCache() {
    _mapEntries.clear();
    // Otherwise, the next player could see the announcement of an unlock by the previous one.
    _mustAnnounceUnlock = _mustShowUnlock = false;
}

bool StageEntriesCache::UpdateStageMapEntry(const Commons::MapEntry& stage) {
    const bool isCached = GetStageMapEntry(stage.docid()) != nullptr;
    // A single stage in an empty cache would make GetStagesAsync treat the cache as filled, and
    // its callers wouldn't wait for the other stages.
    if (!isCached) return false;
    // Must be read before the entry is replaced. Only a run that changes the answer from false to
    // true is announced; stages that a fetch returns as cleared are not.
    const bool wasUnlocked = UnlockContentsByStage();
    _mapEntries[GetStageThemeFromDocId(stage.docid())][stage.docid()] = WithValidCoinCounts(stage);
    if (!wasUnlocked && UnlockContentsByStage()) _mustAnnounceUnlock = true;
    Post(StagesChangedEvent{stage.docid()});
    return true;
}

// ----------------------------------------------------------------------------------------- looking up stages

StageTheme StageEntriesCache::GetStageThemeFromDocId(const std::string& docId) {
    // Avoids the error that ThemeFromName would log for an empty name.
    if (docId.empty()) return StageTheme::Invalid;
    const std::string themeName = docId.substr(0, docId.find('-'));
    return ThemeFromName(themeName);
}

StageEntriesCache::Entries StageEntriesCache::GetStageMapEntriesOfTheme(StageTheme theme) const {
    Entries entries;
    if (const auto found = _mapEntries.find(theme); found != _mapEntries.end())
        for (const auto& [id, entry] : found->second) entries.push_back(entry);
    return entries;
}

// The result points into the cache, so it must not be used after ClearCache.
const Commons::MapEntry* StageEntriesCache::GetStageMapEntry(const std::string& docId) const {
    const auto theme = _mapEntries.find(GetStageThemeFromDocId(docId));
    if (theme == _mapEntries.end()) return nullptr;
    const auto stage = theme->second.find(docId);
    return stage == theme->second.end() ? nullptr : &stage->second;
}

const Commons::MapEntry* StageEntriesCache::GetNextStageMapEntry(const std::string& docId) const {
    if (!GetStageMapEntry(docId)) return nullptr;
    const auto& stages = _mapEntries.at(GetStageThemeFromDocId(docId));
    // Finds the first id that sorts after this one. The order is that of text, so "Prologue-10"
    // would come before "Prologue-2", but comes after "Prologue-02". The last stage of a theme has
    // no next stage.
    const auto next = stages.upper_bound(docId);
    return next == stages.end() ? nullptr : &next->second;
}

// Counts from 1. Returns 0 for a stage that isn't cached.
int StageEntriesCache::GetStageOrderOfCategory(const std::string& docId) const {
    if (!GetStageMapEntry(docId)) return 0;
    const auto& stages = _mapEntries.at(GetStageThemeFromDocId(docId));
    return int(std::distance(stages.begin(), stages.find(docId))) + 1;
}

// -------------------------------------------------------------------------------- unlocked stages and themes

bool StageEntriesCache::IsStageUnlocked(const std::string& docId) const {
    const StageTheme theme = GetStageThemeFromDocId(docId);
    const bool hasPreviousStage = GetStageOrderOfCategory(docId) > 1;
    // The first stage of a theme, and also a stage that isn't cached, depends on the theme alone.
    // Later stages depend only on the stage before them: the third needs the second to be cleared.
    if (!hasPreviousStage) return IsPlayableTheme(theme);
    const auto previousStage = std::prev(_mapEntries.at(theme).find(docId));
    return IsStageCleared(previousStage->second);
}

bool StageEntriesCache::IsPlayableTheme(StageTheme theme) const {
    return theme == StageTheme::Prologue || (theme != StageTheme::Invalid && UnlockContentsByStage());
}

bool StageEntriesCache::UnlockContentsByStage() const {
    const Entries prologue = GetStageMapEntriesOfTheme(StageTheme::Prologue);
    const auto neededStages = DataManager::GameConfig->UnlockContentTargetStage;
    // The size is checked first, because the range below would otherwise run past the end. While
    // fewer stages are cached than needed, the content stays locked.
    return size_t(neededStages) <= prologue.size() &&
           std::all_of(prologue.begin(), prologue.begin() + neededStages, IsStageCleared);
}

std::string StageEntriesCache::UnlockContentStageDocId() const {
    const Entries prologue = GetStageMapEntriesOfTheme(StageTheme::Prologue);
    const size_t lastNeededIndex = size_t(DataManager::GameConfig->UnlockContentTargetStage) - 1;
    // If 5 stages are needed, this is the one at index 4. If none is needed, the subtraction wraps
    // around to the largest size_t, and the result is empty.
    return lastNeededIndex < prologue.size() ? prologue[lastNeededIndex].docid() : "";
}

bool StageEntriesCache::IsStageAdsFree() const {
    int clearedCount = 0;
    for (const auto& [theme, stages] : _mapEntries)
        for (const auto& [id, stage] : stages)
            if (IsStageCleared(stage)) ++clearedCount;
    // Counts the cleared stages of all themes. With a limit of 3, the third cleared stage still
    // leaves this true, and the fourth ends it.
    return clearedCount <= DataManager::GameConfig->AdsFreeStagePlayCount;
}

// Returns true once per unlock, and turns the pending announcement into a request to show the
// unlock.
bool StageEntriesCache::PopUnlockAnnouncement() {
    if (!_mustAnnounceUnlock) return false;
    _mustAnnounceUnlock = false;
    _mustShowUnlock = true;
    return true;
}

}  // namespace Orvanta
