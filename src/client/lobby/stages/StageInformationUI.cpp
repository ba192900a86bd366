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
    _currentFocusedStage = focus.DocId;
    const bool isStageSelected = !focus.DocId.empty();
    const Commons::MapEntry* stage =
        isStageSelected ? StageEntriesCache::Instance().GetStageMapEntry(focus.DocId) : nullptr;
    Self().SetSetting("open", stage != nullptr);
    const bool isUnlocked = stage && StageEntriesCache::Instance().IsStageUnlocked(focus.DocId);
    _btnPlay.SetActive(isUnlocked);
    _txtLocked.SetActive(!isUnlocked);
    if (!stage) return;
    ShowStageInfo(*stage);
    if (isUnlocked) _btnPlay.Focus();
}

void StageInformationUI::ShowStageInfo(const Commons::MapEntry& stage) {
    const int stageNumber = StageEntriesCache::Instance().GetStageOrderOfCategory(stage.docid());
    const int previousStageNumber = stageNumber - 1;
    _txtStageName.Set(Format("{0:D2}", stageNumber));
    _txtLocked.Set(Format(LocalizationManager::Get("stage_locked"), previousStageNumber));
    _txtStageDesc.SetPlainText(MapTitle(stage.creatorid(), stage.mapname()));

    const std::string mapType = stage.tags_size() > 0 ? stage.tags(0) : "";
    _layerMapType.SetActive(!mapType.empty());
    _txtMapType.Set(LocalizationManager::Get(mapType));

    const float timeLimit = stage.timelimit() > 0 ? stage.timelimit() : DefaultTimeLimit;
    const bool isCleared = StageEntriesCache::IsStageCleared(stage);
    _txtMapTimeLimit.Set(Format("{0}", timeLimit));
    _txtMapBestTime.Set(isCleared ? Format("{0:F3}", stage.myentry().score()) : "---.---");
    Self().SetSetting("difficulty", int(GetMapDifficulty(stage.difficulty())));
    Self().SetSetting("coins", stage.myentry().supercoin());
    Self().SetSetting("allCoins", stage.maxstars());
}

void StageInformationUI::OnClickPlay() {
    if (const Commons::MapEntry* stage = StageEntriesCache::Instance().GetStageMapEntry(_currentFocusedStage))
        Utils::PopupOnErrorAsync(
            PlayAlone(MatchType::Stage, *stage), LocalizationManager::Get("stage_not_entered"));
}

}  // namespace Orvanta
