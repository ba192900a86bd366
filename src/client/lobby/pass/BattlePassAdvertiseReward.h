#pragma once

#include "lobby/runners/SkinPreviewRotator.h"

namespace Orvanta {

// Shows the season's most important reward, a skin.
class BattlePassAdvertiseReward final : public View {
public:
    void ShowAdvertiseReward();

private:
    int _shownSkinId = 0;  // 0 until a skin is shown

    Ref<SkinPreviewRotator> _previewRotator;
    Text _txtSkinName, _txtWhere;  // _txtWhere names the tier and the level that bring the skin
    BIND(_previewRotator, _txtSkinName, _txtWhere)
};

}  // namespace Orvanta
