#pragma once

#include "lobby/runners/SkinPreviewRotator.h"

namespace Orvanta {

// Shows the season's most important reward, a skin.
class BattlePassAdvertiseReward final : public View {
public:
    void ShowAdvertiseReward();

private:
    int _shownSkin = 0;

    Ref<SkinPreviewRotator> _previewRotator;
    Text _txtSkinName, _txtWhere;
    BIND(_previewRotator, _txtSkinName, _txtWhere)
};

}  // namespace Orvanta
