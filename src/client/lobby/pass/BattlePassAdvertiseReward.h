#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The skin that the season is about.
class BattlePassAdvertiseReward final : public View {
public:
    void ShowAdvertiseReward() const;

private:
    Text _previewModel;  // the name of the model
    Text _txtSkinName, _txtWhere;
    BIND(_previewModel, _txtSkinName, _txtWhere)
};

}  // namespace Orvanta
