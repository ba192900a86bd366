/*
 * Requests the stages and keeps them by theme and id, so that later readers need no request.
 */
#include "lobby/stages/StageEntriesCache.h"

#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

Task<> StageEntriesCache::GetStagesAsync() {
    if (!_mapEntries.empty()) return {};
    // An empty cache starts a new request only when the previous one has ended, so a failed
    // request or ClearCache leads to another try.
    if (_caching.Done()) _caching = CacheStages();
    return _caching;
}

Task<> StageEntriesCache::CacheStages() {
    const auto asked = FrontendServiceClient::Instance().GetStages();
    const FrontendServiceClient::Stages stages = co_await asked;
    for (const auto& [name, entries] : stages) {
        std::optional<StageTheme> theme = EnumFromName<StageTheme>(name);
        if (!theme) {  // of a later version
            ConsoleLog(LogLevel::Error, Format("Failed to parse stage theme : {0}", name));
            continue;
        }
        // Stages of both themes are merged under Prologue, so a lookup for FirstRun finds nothing.
        // If an id occurs in both, insert keeps the entry that came first.
        if (theme == StageTheme::FirstRun) theme = StageTheme::Prologue;
        _mapEntries[*theme].insert(entries.begin(), entries.end());
    }
}

std::vector<Commons::MapEntry> StageEntriesCache::GetStageMapEntriesOfTheme(StageTheme theme) const {
    std::vector<Commons::MapEntry> entries;
    if (const auto found = _mapEntries.find(theme); found != _mapEntries.end())
        for (const auto& [id, entry] : found->second) entries.push_back(entry);
    return entries;
}

}  // namespace Orvanta
