#pragma once

#include "lobby/levels/stadiums/StadiumInfoUI.h"
#include "presentation/IBaseUI.h"
#include "presentation/lists/OVPageScrollViewUI.h"

namespace Orvanta {

// Shows a page for each stadium.
class StadiumsUI final : public IBaseUI {
public:
    static void Open(const std::string& stadiumId);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void AddPages();
    void ShowPage(int page);

    std::vector<const StadiumData*> _stadiums;  // sorted by `Order`
    std::vector<StadiumInfoUI*> _pages;         // one for each stadium

    Ref<OVPageScrollViewUI> _scroll;
    Ref<OVPageScrollInidcator> _dots;
    Button _btnPrev, _btnNext, _btnClose;
    BIND(_scroll, _dots, _btnPrev, _btnNext, _btnClose)
};

}  // namespace Orvanta
