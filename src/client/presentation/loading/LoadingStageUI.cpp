#include "presentation/loading/LoadingStageUI.h"

#include "core/Random.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "data/modes/StageLoadingTipData.h"
#include "match/GameManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingStageUI)

void LoadingStageUI::ShowTip() {
    const NetworkRoomInfo room = GameManager::Room();
    _txtStageName.SetName(MapTitle(room.MapCreatorId, room.MapName));
    const StageLoadingTipData& tip = Random().Pick(*DataManager::StageLoadingTips);
    _txtTipName.Set(LocalizationManager::Get(tip.NameKey));
    _txtTipDesc.Set(LocalizationManager::Get(tip.DescKey));
    _imgTipIcon.Set(AtlasManager::GetSprite(tip.SpritePath));
}

}  // namespace Orvanta
