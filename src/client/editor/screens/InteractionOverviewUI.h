#pragma once

#include "editor/Piece.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// What something that one can build with does to runners, in a clip and a few words.
class InteractionOverviewUI final : public IBaseUI {
public:
    static void Open(const Piece& piece);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Text _txtName, _txtDescription;
    Button _btnClose;
    Widget _video;
    BIND(_txtName, _txtDescription, _btnClose, _video)
};

}  // namespace Orvanta
