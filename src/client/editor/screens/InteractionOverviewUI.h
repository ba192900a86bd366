#pragma once

#include "editor/Piece.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Explains a piece of the palette with a short animation and a description.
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
