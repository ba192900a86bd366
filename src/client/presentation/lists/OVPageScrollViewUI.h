#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Pages of which one is seen. A drag turns to the next, however far it goes. It sits on a ScrollArea, whose content is pages of
// that size in a row, or one below the other.
class OVPageScrollViewUI final : public View, public HearsDrag {
public:
    Callbacks<int, int> OnPageChanged;  // the page, from 0 on, and the last there is

    int CurrentPage() const { return _currentPage; }
    void SetPage(int page);  // slides there; beyond the ends, to the last one on the way
    void InitializePage();   // the first at once

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    int MaxPage() const;
    Vector2 PlaceOf(int page) const;

    float _pagingDuration = 0.25f;  // seconds
    float _spacing = 0;             // between pages
    TEMPLATE_FIELDS(_pagingDuration, _spacing)

    ScrollView _scroll;
    int _currentPage = 0;
    Vector2 _from;
    float _slidFor = 0;
    bool _isSliding = false;
};

// A dot for each page:
//
//     _pages->OnPageChanged.Add(*_dots, &OVPageScrollInidcator::ShowPage);
class OVPageScrollInidcator final : public View {
public:
    void ShowPage(int page, int last);
};

}  // namespace Orvanta
