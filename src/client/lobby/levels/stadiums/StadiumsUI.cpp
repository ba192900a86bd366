#include "lobby/levels/stadiums/StadiumsUI.h"

#include <algorithm>

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumsUI)

void StadiumsUI::Open(const std::string& stadiumId) {
    StadiumsUI* screen = UIManager::Instance().OpenUI<StadiumsUI>();
    if (!screen) return;
    for (size_t i = 0; i < screen->_pages.size(); ++i)
        screen->_pages[i]->ShowStadiumInfo(screen->_stadiums[i]->Id);
    const auto stadium = std::ranges::find(screen->_stadiums, stadiumId, &StadiumData::Id);
    const int page = int(stadium - screen->_stadiums.begin());
    screen->_scroll->SetPage(page);  // shows the last page if the id is unknown
    // SetPage calls ShowPage only if the page changes, but the buttons and dots must always be updated.
    screen->ShowPage(screen->_scroll->CurrentPage());
}

void StadiumsUI::OnCreated() {
    AddPages();
    _scroll->OnPageChanged.Add([this](int page, int /*lastPage*/) { ShowPage(page); });
    _btnPrev.Clicked().Add([this] { _scroll->SetPage(_scroll->CurrentPage() - 1); });
    _btnNext.Clicked().Add([this] { _scroll->SetPage(_scroll->CurrentPage() + 1); });
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<StadiumsUI>(); });
}

void StadiumsUI::AddPages() {
    for (const auto& [id, stadium] : DataManager::StadiumData) _stadiums.push_back(&stadium);
    std::ranges::sort(_stadiums, {}, &StadiumData::Order);

    const ScrollView pageArea(_scroll->Object());
    const Vector2 pageSize = pageArea.Size();
    pageArea.SetContentSize({pageSize.x * float(_stadiums.size()), pageSize.y});
    for (size_t i = 0; i < _stadiums.size(); ++i) {
        _pages.push_back(&View::Create<StadiumInfoUI>(&pageArea.Content()));
        _pages.back()->Self().SetPosition({pageSize.x * float(i), 0});
    }
}

// Only the current page is interactable, so that keys and gamepads don't reach the pages beside it.
void StadiumsUI::ShowPage(int page) {
    const int lastPage = int(_pages.size()) - 1;
    _dots->ShowPage(page, lastPage);
    for (size_t i = 0; i < _pages.size(); ++i) {
        const bool isCurrent = int(i) == page;
        _pages[i]->Self().SetInteractable(isCurrent);
    }
    _btnPrev.SetInteractable(page > 0);
    _btnNext.SetInteractable(page < lastPage);
}

}  // namespace Orvanta
