#include "presentation/loading/LoadingStageUI.h"

#include "core/Random.h"
#include "data/localization/LocalizationManager.h"
#include "data/modes/StageLoadingTipData.h"
#include "match/GameManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingStageUI)

void LoadingStageUI::ShowTip() {
    _txtStageName.SetName(std::string(GameManager::Room().MapName));
    const StageLoadingTipData& tip = Random().Pick(*DataManager::StageLoadingTips);
    _txtTipName.Set(LocalizationManager::Get(tip.NameKey));
    _txtTipDesc.Set(LocalizationManager::Get(tip.DescKey));
    _imgTipIcon.Set(AtlasManager::GetSprite(tip.SpritePath));
}

}  // namespace Orvanta
