#include "lobby/world/LyrithWorldUI.h"

#include "lobby/TopFrameUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LyrithWorldUI)

void LyrithWorldUI::Open(LyrithWorldMenu menu, std::string docId) {
    LyrithWorldUI* world = UIManager::Instance().OpenUI<LyrithWorldUI>();
    if (!world) return;
    world->_mapsTab->CurrentMapDocId = std::move(docId);
    world->SelectMenu(menu);
}

void LyrithWorldUI::OpenMaps(const MapFilter& filter) {
    Open(LyrithWorldMenu::Maps);
    if (const LyrithWorldUI* world = UIManager::Instance().GetUI<LyrithWorldUI>())
        world->_mapsTab->Choose(filter);
}

void LyrithWorldUI::OnCreated() {
    _btnBack.Clicked().Add([] { UIManager::Instance().CloseUI<LyrithWorldUI>(); });
    for (const auto& [menu, toggle] : _toggleMaps)
        toggle.Changed().Add([this, menu = menu](bool on) { Tab(menu).Self().SetActive(on); });
}

LyrithWorldTab& LyrithWorldUI::Tab(LyrithWorldMenu menu) const {
    if (menu == LyrithWorldMenu::Maps) return *_mapsTab;
    return *_dailyPuzzleTab;
}

void LyrithWorldUI::SelectMenu(LyrithWorldMenu menu) {
    _toggleMaps.at(menu).SetOn(true);
}

void LyrithWorldUI::OnClose() {
    TopFrameUI::Active(true);
}

// What lay above it may have needed the frame.
void LyrithWorldUI::OnEvent(const UIDepthChangeEvent& change) {
    if (change.CurrentUI != this) return;
    for (const auto& [menu, toggle] : _toggleMaps)
        if (toggle.IsOn()) TopFrameUI::Active(Tab(menu).ShowTopFrameUI());
}

}  // namespace Orvanta
