#pragma once

#include <map>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "data/modes/StageLoadingTipData.h"

namespace Orvanta {

// The stages that the backend offers, asked for once.
class StageEntriesCache final : public Singleton<StageEntriesCache> {
public:
    // Whoever asks while they are on their way waits for the same answer.
    Task<> GetStagesAsync();
    // In their order; none if the theme has no stage.
    std::vector<Commons::MapEntry> GetStageMapEntriesOfTheme(StageTheme theme) const;
    void ClearCache() { _mapEntries.clear(); }

private:
    Task<> CacheStages();

    std::map<StageTheme, std::map<std::string, Commons::MapEntry>> _mapEntries;
    Task<> _caching;
};

}  // namespace Orvanta
