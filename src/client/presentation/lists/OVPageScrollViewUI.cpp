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
    const int wanted = std::clamp(page, 0, MaxPage());
    _from = _scroll.ContentPosition();
    _slidFor = 0;
    _isSliding = true;
    if (std::exchange(_currentPage, wanted) != wanted) OnPageChanged.Call(wanted, MaxPage());
}

void OVPageScrollViewUI::OnEndDrag(const Pointer& pointer) {
    const Vector2 way = pointer.Position - pointer.PressedAt;
    const bool isForward = _scroll.Movement().Vertical ? way.y > 0 : way.x < 0;
    SetPage(_currentPage + (isForward ? 1 : -1));
}

void OVPageScrollViewUI::OnUpdate() {
    if (!_isSliding) return;
    _slidFor += Time().UnscaledDelta();
    _isSliding = _slidFor < _pagingDuration;
    const float share = _isSliding ? _slidFor / _pagingDuration : 1;
    _scroll.SetContentPosition(Lerp(_from, PlaceOf(_currentPage), share));
}

int OVPageScrollViewUI::MaxPage() const {
    const Vector2 content = _scroll.ContentSize(), page = _scroll.Size();
    const bool isVertical = _scroll.Movement().Vertical;
    const float length = (isVertical ? page.y : page.x) + _spacing;
    const float all = (isVertical ? content.y : content.x) + _spacing;
    return length > 0 ? std::max(int(std::lround(all / length)) - 1, 0) : 0;
}

Vector2 OVPageScrollViewUI::PlaceOf(int page) const {
    const Vector2 way = (_scroll.Size() + Vector2{_spacing, _spacing}) * float(page);
    return _scroll.Movement().Vertical ? Vector2{0, way.y} : Vector2{-way.x, 0};
}

void OVPageScrollInidcator::ShowPage(int page, int last) {
    Self().SetSetting("page", page);
    Self().SetSetting("last", last);
}

}  // namespace Orvanta
