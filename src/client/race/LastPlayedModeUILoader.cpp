/*
 * Opens the menu that belongs to the type of the last match, for time attacks and stages with the
 * map's id; a type that fits no condition opens nothing.
 */
#include "race/LastPlayedModeUILoader.h"

#include "lobby/endless/EndlessRunUI.h"
#include "lobby/stages/StageEntriesCache.h"
#include "lobby/world/LyrithWorldUI.h"

namespace Orvanta {

void LastPlayedModeUILoader::OpenLatestModeUI() const {
    if (_match == MatchType::TimeAttack) LyrithWorldUI::Open(LyrithWorldMenu::Maps, _mapDocId);
    if (_match == MatchType::DailyPuzzle) LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
    if (_match == MatchType::Stage) StageEntriesCache::Instance().OpenUIByLastPlayedStageId(_mapDocId);
    if (IsChallengeMatch(_match)) EndlessRunUI::OpenTab(_match);
}

}  // namespace Orvanta
