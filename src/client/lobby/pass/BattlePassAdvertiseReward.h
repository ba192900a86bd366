#pragma once

#include "lobby/runners/SkinPreviewRotator.h"

namespace Orvanta {

// The skin that the season is about.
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
