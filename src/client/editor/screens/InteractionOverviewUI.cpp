/*
 * Opens the screen through UIManager first and then fills it from the given piece, because the
 * texts and the video belong to the opened instance.
 */
#include "editor/screens/InteractionOverviewUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(InteractionOverviewUI)

void InteractionOverviewUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<InteractionOverviewUI>(); });
}

void InteractionOverviewUI::Open(const Piece& piece) {
    auto* overview = UIManager::Instance().OpenUI<InteractionOverviewUI>();
    // Without an opened screen there is nothing to fill.
    if (!overview) return;
    overview->_txtName.Set(piece.Name());
    overview->_txtDescription.Set(piece.Description());
    overview->_video.SetSetting("shows", piece.VideoPath());
}

}  // namespace Orvanta
