#include "lobby/modes/LastPlayedModeUILoader.h"

#include "account/StageEntriesCache.h"
#include "account/UserDataManager.h"
#include "events/EventBus.h"
#include "lobby/endless/EndlessRunUI.h"
#include "lobby/stages/FirstEnterLobbyDialogUI.h"
#include "lobby/stages/StageSelectUI.h"
#include "lobby/stages/StageThemeSelectUI.h"
#include "lobby/world/LyrithWorldUI.h"
#include "online/EditorFiles.h"
#include "presentation/UIManager.h"
#include "race/PlayAlone.h"
#include "race/PlayRace.h"

namespace Orvanta {

namespace {

const PermanentListener<RaceChosenEvent> keepLastPlayed([](const RaceChosenEvent& race) {
    LastPlayedModeUILoader::Instance().SetLastPlayedMatch(race.Match, race.MapDocId);
});

const PermanentListener<SignOutEvent> forgetLastPlayed(
    [](const SignOutEvent&) { LastPlayedModeUILoader::Instance().Clear(); });

// Opens the screen on which the player can continue after this stage:
// - after the stage of the prologue that unlocks the other themes: a dialog that leads to the list of themes
// - after the last stage of a theme: the list of themes
// - after any other stage: the list of the theme's stages
void OpenUIByLastPlayedStageId(const std::string& stageDocId) {
    StageEntriesCache& stages = StageEntriesCache::Instance();
    UIManager& screens = UIManager::Instance();
    if (stages.PopUnlockAnnouncement()) {
        screens.OpenUI<FirstEnterLobbyDialogUI>();
        return;
    }
    const StageTheme theme = StageEntriesCache::GetStageThemeFromDocId(stageDocId);
    if (theme == StageTheme::Invalid) return;
    screens.OpenUI<StageThemeSelectUI>();
    const bool hasNextStage = stages.GetNextStageMapEntry(stageDocId);
    if (hasNextStage) StageSelectUI::Open(theme);  // covers the list of themes
}

// Returns the tab that lists the map. Maps that the player hasn't published are only in MyMaps.
LyrithWorldMenu FindTabOf(const std::string& docId) {
    const Commons::MapEntry& map = MapOfLatestRun();
    const bool isDraft = map.docid() == docId &&
                         map.creatorid() == UserDataManager::Instance().UserData.UserId &&
                         !MapPublishDataExtensions::IsPublished(map.publishdata());
    return isDraft ? LyrithWorldMenu::MyMaps : LyrithWorldMenu::Maps;
}

}  // namespace

void LastPlayedModeUILoader::OpenLatestModeUI() const {
    // Asks the editor for the map's id, because the player may have saved the map under another name.
    if (_hasEdited) return LyrithWorldUI::Open(LyrithWorldMenu::MyMaps, EditorFiles::DocId());
    if (_match == MatchType::TimeAttack) return LyrithWorldUI::Open(FindTabOf(_mapDocId), _mapDocId);
    if (_match == MatchType::DailyPuzzle) return LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
    if (_match == MatchType::Stage) return OpenUIByLastPlayedStageId(_mapDocId);
    if (IsChallengeMatch(_match)) return EndlessRunUI::OpenTab(_match);
}

}  // namespace Orvanta
