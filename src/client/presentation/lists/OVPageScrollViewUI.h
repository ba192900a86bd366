#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Scrolls by whole pages. Any drag, short or long, turns to the next or previous page. Add this component
// to a ScrollArea whose content is a row or a column of pages with the area's size.
class OVPageScrollViewUI final : public View, public HandlesDrag {
public:
    Callbacks<int, int> OnPageChanged;  // called with the new page and the last page; the first page is 0

    int CurrentPage() const { return _currentPage; }
    void SetPage(int page);  // slides to the page, or to the closest one that exists
    void InitializePage();   // jumps to the first page

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    int LastPage() const;                // 0 if there is only one page
    Vector2 PositionOf(int page) const;  // the position of the scroll view's content when it shows the page

    float _pagingDuration = 0.25f;  // seconds
    float _spacing = 0;             // between pages
    TEMPLATE_FIELDS(_pagingDuration, _spacing)

    ScrollView _scroll;
    int _currentPage = 0;
    Vector2 _slideStart;   // the position of the content when the slide to _currentPage began
    float _slideTime = 0;  // seconds since the slide began
    bool _isSliding = false;
};

// Shows a dot for each page, and highlights the dot of the current page:
//
//     _pages->OnPageChanged.Add(*_dots, &OVPageScrollInidcator::ShowPage);
class OVPageScrollInidcator final : public View {
public:
    void ShowPage(int page, int lastPage);
};

}  // namespace Orvanta
