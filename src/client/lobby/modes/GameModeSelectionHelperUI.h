#pragma once

#include "lobby/modes/SelectedMode.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Explains a mode with a clip and a short text.
class GameModeSelectionHelperUI final : public IBaseUI {
public:
    void Set(int cardIndex);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnSelect();
    static void OnExit();

    int _id = SelectedMode::NoCard;  // the index of the mode's card

    Image _imgIcon;
    Text _txtTitle, _txtPlayerCount, _txtDesc;
    Button _btnClose, _btnSelect;
    Widget _video;
    BIND(_imgIcon, _txtTitle, _txtPlayerCount, _txtDesc, _btnClose, _btnSelect, _video)
};

}  // namespace Orvanta
