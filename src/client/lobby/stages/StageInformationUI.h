#pragma once

#include "lobby/stages/StageSlotUI.h"

namespace Orvanta {

// Describes the selected stage with the player's record, and has the button that starts the stage.
class StageInformationUI final : public View, Listener<StageFocusEvent> {
    void OnCreated() override;
    void OnEvent(const StageFocusEvent& focus) override;
    void ShowStageInfo(const Commons::MapEntry& stage);
    void OnClickPlay();

    std::string _currentFocusedStage;  // the id of the selected stage; empty if none is selected

    Text _txtStageName, _txtStageDesc, _txtMapType, _txtMapTimeLimit, _txtMapBestTime, _txtLocked;
    Widget _layerMapType;
    Button _btnPlay;
    BIND(_txtStageName, _txtStageDesc, _txtMapType, _txtMapTimeLimit, _txtMapBestTime, _txtLocked,
        _layerMapType, _btnPlay)
};

}  // namespace Orvanta
