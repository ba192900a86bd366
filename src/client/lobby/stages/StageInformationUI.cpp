/*
 * Shows the stage named by the latest StageFocusEvent, and starts it on a click. OnEvent stores
 * only the stage's id and sets what is visible, and ShowStageInfo fills in the texts. OnClickPlay
 * looks the stage up again by that id.
 */
#include "lobby/stages/StageInformationUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "interfaces/PopupOnError.h"
#include "lobby/stages/MapDifficulty.h"
#include "race/PlayAlone.h"

namespace Orvanta {

REGISTER_COMPONENT(StageInformationUI)

constexpr float DefaultTimeLimit = 300;  // seconds

void StageInformationUI::OnCreated() {
    StartListening();
    _btnPlay.Clicked().Add(*this, &StageInformationUI::OnClickPlay);
}

void StageInformationUI::OnEvent(const StageFocusEvent& focus) {
    // The id is kept instead of the pointer, because clearing the cache would leave a pointer
    // dangling.
    _currentFocusedStage = focus.DocId;
    const StageEntriesCache& stages = StageEntriesCache::Instance();
    const Commons::MapEntry* stage = stages.GetStageMapEntry(focus.DocId);  // null if no stage is selected
    const bool isUnlocked = stage && stages.IsStageUnlocked(focus.DocId);
    Self().SetSetting("open", stage != nullptr);
    _btnPlay.SetActive(isUnlocked);
    _txtLocked.SetActive(!isUnlocked);
    if (stage) ShowStageInfo(*stage);
    if (isUnlocked) _btnPlay.Focus();
}

void StageInformationUI::ShowStageInfo(const Commons::MapEntry& stage) {
    const int stageNumber = StageEntriesCache::Instance().GetStageOrderOfCategory(stage.docid());
    // Stage 5 is shown as "05", and its locked text names stage 4.
    const int previousStageNumber = stageNumber - 1;
    _txtStageName.Set(Format("{0:D2}", stageNumber));
    _txtLocked.Set(Format(LocalizationManager::Get("stage_locked"), previousStageNumber));
    const std::string title = MapTitle(stage.creatorid(), stage.mapname());
    _txtStageDesc.SetPlainText(title);

    // Only the first tag counts, and it serves as a localization key. Without tags the layer is
    // hidden.
    const std::string mapTypeTextKey = stage.tags_size() > 0 ? stage.tags(0) : "";
    _layerMapType.SetActive(!mapTypeTextKey.empty());
    _txtMapType.Set(LocalizationManager::Get(mapTypeTextKey));

    // A limit of 0 or less counts as not set and becomes 300 seconds.
    const float timeLimit = stage.timelimit() > 0 ? stage.timelimit() : DefaultTimeLimit;
    _txtMapTimeLimit.Set(Format("{0}", timeLimit));
    const bool isCleared = StageEntriesCache::IsStageCleared(stage);
    const float bestTime = stage.myentry().score();  // seconds
    // A best time of 12.3456 is shown as "12.346". Stages that aren't cleared get dashes instead
    // of a time.
    _txtMapBestTime.Set(isCleared ? Format("{0:F3}", bestTime) : "---.---");
    // Passes the enum's number, from 0 for Undecided to 3 for Hard, so reordering MapDifficulty
    // would change what the layout receives.
    Self().SetSetting("difficulty", int(GetMapDifficulty(stage.difficulty())));
    const int collectedCoins = stage.myentry().supercoin();
    const int allCoins = StageEntriesCache::CoinsIn(stage);
    Self().SetSetting("coins", collectedCoins);
    Self().SetSetting("allCoins", allCoins);
}

void StageInformationUI::OnClickPlay() {
    // If no stage is selected or the cache no longer has it, the click does nothing.
    if (const Commons::MapEntry* stage = StageEntriesCache::Instance().GetStageMapEntry(_currentFocusedStage))
        Utils::PopupOnErrorAsync(
            PlayAlone(MatchType::Stage, *stage), LocalizationManager::Get("stage_not_entered"));
}

}  // namespace Orvanta
