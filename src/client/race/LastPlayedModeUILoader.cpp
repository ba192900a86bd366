#include "race/LastPlayedModeUILoader.h"

#include "lobby/endless/EndlessRunUI.h"
#include "lobby/stages/StageEntriesCache.h"

namespace Orvanta {

void LastPlayedModeUILoader::OpenLatestModeUI() const {
    if (_match == MatchType::Stage) StageEntriesCache::Instance().OpenUIByLastPlayedStageId(_mapDocId);
    if (IsChallengeMatch(_match)) EndlessRunUI::OpenTab(_match);
}

}  // namespace Orvanta
