#include "presentation/lists/OVPageScrollViewUI.h"

#include <algorithm>

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OVPageScrollViewUI)
REGISTER_COMPONENT(OVPageScrollInidcator)

void OVPageScrollViewUI::OnCreated() {
    _scroll = ScrollView(Object());
    ScrollMovement movement = _scroll.Movement();
    movement.Inertia = false;
    movement.Sensitivity = 0;  // the mouse wheel would stop between two pages
    _scroll.SetMovement(movement);
}

void OVPageScrollViewUI::InitializePage() {
    SetPage(0);
    _isSliding = false;
    _scroll.SetContentPosition({});
}

void OVPageScrollViewUI::SetPage(int page) {
    const int existingPage = std::clamp(page, 0, LastPage());
    _slideStart = _scroll.ContentPosition();
    _slideTime = 0;
    _isSliding = true;
    if (_currentPage == existingPage) return;  // slides back, for example after a drag beyond the last page
    _currentPage = existingPage;
    OnPageChanged.Call(_currentPage, LastPage());
}

void OVPageScrollViewUI::OnEndDrag(const Pointer& pointer) {
    const Vector2 dragOffset = pointer.Position - pointer.PressedAt;
    const bool isForward = _scroll.Movement().Vertical ? dragOffset.y > 0 : dragOffset.x < 0;
    SetPage(_currentPage + (isForward ? 1 : -1));
}

void OVPageScrollViewUI::OnUpdate() {
    if (!_isSliding) return;
    _slideTime += Time().UnscaledDelta();
    _isSliding = _slideTime < _pagingDuration;
    const float progress = _isSliding ? _slideTime / _pagingDuration : 1;
    _scroll.SetContentPosition(Lerp(_slideStart, PositionOf(_currentPage), progress));
}

int OVPageScrollViewUI::LastPage() const {
    const Vector2 contentSize = _scroll.ContentSize(), pageSize = _scroll.Size();
    const bool isVertical = _scroll.Movement().Vertical;
    const float contentLength = isVertical ? contentSize.y : contentSize.x;
    const float pageStep = (isVertical ? pageSize.y : pageSize.x) + _spacing;  // from one page to the next
    if (pageStep <= 0) return 0;
    // The content has a space after each page except for the last one. With one more space, its length is a
    // multiple of `pageStep`.
    const int pageCount = int(std::lround((contentLength + _spacing) / pageStep));
    return std::max(pageCount - 1, 0);
}

Vector2 OVPageScrollViewUI::PositionOf(int page) const {
    const Vector2 offset = (_scroll.Size() + Vector2{_spacing, _spacing}) * float(page);
    return _scroll.Movement().Vertical ? Vector2{0, offset.y} : Vector2{-offset.x, 0};
}

void OVPageScrollInidcator::ShowPage(int page, int lastPage) {
    Self().SetSetting("page", page);
    Self().SetSetting("lastPage", lastPage);
}

}  // namespace Orvanta
