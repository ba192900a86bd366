#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Scrolls by whole pages. A drag turns to the next or previous page, however long it is. Add this component
// to a ScrollArea whose content is a row or a column of pages with the area's size.
class OVPageScrollViewUI final : public View, public HandlesDrag {
public:
    Callbacks<int, int> OnPageChanged;  // the new page and the last one; the first page is 0

    int CurrentPage() const { return _currentPage; }
    void SetPage(int page);  // slides to the page, or to the closest one that exists
    void InitializePage();   // jumps to the first page

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    int MaxPage() const;
    Vector2 PositionOf(int page) const;

    float _pagingDuration = 0.25f;  // seconds
    float _spacing = 0;             // between pages
    TEMPLATE_FIELDS(_pagingDuration, _spacing)

    ScrollView _scroll;
    int _currentPage = 0;
    Vector2 _slideStart;
    float _slideTime = 0;
    bool _isSliding = false;
};

// Shows a dot for each page, and highlights that of the current one:
//
//     _pages->OnPageChanged.Add(*_dots, &OVPageScrollInidcator::ShowPage);
class OVPageScrollInidcator final : public View {
public:
    void ShowPage(int page, int last);
};

}  // namespace Orvanta
