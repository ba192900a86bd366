#include "presentation/loading/LoadingStageUI.h"

#include "account/StageEntriesCache.h"
#include "core/Random.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "data/modes/StageLoadingTipData.h"
#include "match/GameManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingStageUI)

// Returns the tip that belongs to the stage. If there is none, or if the match isn't a stage, returns a
// random tip.
static const StageLoadingTipData& TipFor(const NetworkRoomInfo& room) {
    if (room.MatchType != MatchType::Stage) return Random().Pick(*DataManager::StageLoadingTips);
    const std::string stageDocId(room.MapDocId);
    const StageTheme theme = StageEntriesCache::GetStageThemeFromDocId(stageDocId);
    const int order = StageEntriesCache::Instance().GetStageOrderOfCategory(stageDocId);
    for (const StageLoadingTipData& tip : *DataManager::StageLoadingTips) {
        // These fields name the stage for which the tip was written: its theme, and its number in the theme.
        const bool belongsToStage = tip.TopPriorityTheme == theme && tip.TopPriorityOrder == order;
        if (belongsToStage) return tip;
    }
    return Random().Pick(*DataManager::StageLoadingTips);
}

void LoadingStageUI::ShowTip() {
    const NetworkRoomInfo room = GameManager::Room();
    _txtStageName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    const StageLoadingTipData& tip = TipFor(room);
    _txtTipName.Set(LocalizationManager::Get(tip.NameKey));
    _txtTipDesc.Set(LocalizationManager::Get(tip.DescKey));
    _imgTipIcon.Set(AtlasManager::GetSprite(tip.SpritePath));
}

}  // namespace Orvanta
