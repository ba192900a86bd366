#include "lobby/stages/StageInformationUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "interfaces/PopupOnError.h"
#include "lobby/stages/MapDifficulty.h"
#include "race/PlayAlone.h"

namespace Orvanta {

REGISTER_COMPONENT(StageInformationUI)

constexpr float UsualTimeLimit = 300;  // in seconds, for stages that set none

void StageInformationUI::OnCreated() {
    StartListening();
    _btnPlay.Clicked().Add(*this, &StageInformationUI::OnClickPlay);
}

void StageInformationUI::OnEvent(const StageFocusEvent& focus) {
    const Commons::MapEntry* stage =
        focus.DocId.empty() ? nullptr : StageEntriesCache::Instance().GetStageMapEntry(focus.DocId);
    Self().SetSetting("open", stage != nullptr);
    const bool isOpen = stage && StageEntriesCache::Instance().IsStageUnlocked(focus.DocId);
    _btnPlay.SetActive(isOpen);
    _txtLocked.SetActive(!isOpen);
    _currentFocusedStage = focus.DocId;
    if (!stage) return;
    ShowStageInfo(*stage);
    if (isOpen) _btnPlay.Focus();
}

void StageInformationUI::ShowStageInfo(const Commons::MapEntry& stage) {
    const Commons::LeaderboardEntry& own = stage.myentry();
    const std::string type = stage.tags_size() > 0 ? stage.tags(0) : "";
    const int order = StageEntriesCache::Instance().GetStageOrderOfCategory(stage.docid());
    _txtStageName.Set(Format("{0:D2}", order));
    _txtLocked.Set(Format(LocalizationManager::Get("stage_locked"), order - 1));
    _txtStageDesc.SetName(MapTitle(stage.creatorid(), stage.mapname()));
    _layerMapType.SetActive(!type.empty());
    _txtMapType.Set(LocalizationManager::Get(type));
    _txtMapTimeLimit.Set(Format("{0}", stage.timelimit() > 0 ? stage.timelimit() : UsualTimeLimit));
    _txtMapBestTime.Set(StageEntriesCache::IsStageCleared(stage) ? Format("{0:F3}", own.score()) : "---.---");
    Self().SetSetting("difficulty", int(GetMapDifficulty(stage.difficulty())));
    Self().SetSetting("coins", own.supercoin());
    Self().SetSetting("allCoins", stage.maxstars());
}

void StageInformationUI::OnClickPlay() {
    if (const Commons::MapEntry* stage = StageEntriesCache::Instance().GetStageMapEntry(_currentFocusedStage))
        Utils::PopupOnErrorAsync(
            PlayAlone(MatchType::Stage, *stage), LocalizationManager::Get("stage_not_entered"));
}

}  // namespace Orvanta
