#include "presentation/lists/OVScrollListUIBase.h"

#include <algorithm>
#include <cmath>

#include "core/Clock.h"
#include "screens/Pointer.h"
#include "tasks/Waits.h"

namespace Orvanta {

constexpr size_t NoRecord = -1;

void OVScrollListUIBase::OnCreated() {
    _scroll = ScrollView(Object());
    _isHorizontal = !_scroll.Movement().Vertical;
    _scroll.Changed().Add([this](Vector2) { UpdateContents(); });
}

void OVScrollListUIBase::OnRecordsChanged() {
    ForgetClicks(Object());
    _viewSize = {};
    OnUpdate();
}

// Updates the layout when the size has changed, because the window can be resized at any time.
void OVScrollListUIBase::OnUpdate() {
    const Vector2 size = _scroll.Size();
    if (size != _viewSize) {
        _viewSize = size;
        LayOut();
    }
    if (_target) ScrollTowards(*_target);
}

Task<> OVScrollListUIBase::ScrollIntoSight(size_t record) {
    _target = {record, true};
    co_await Until([this] { return !_target; });
}

float OVScrollListUIBase::TargetPosition(const Target& target, float position) const {
    const float viewLength = SwapAxesIfHorizontal(_viewSize).y,
                top = float(target.Record / size_t(_slotsPerLine)) * _step.y;
    if (!target.OnlyUntilVisible) return top + 0.5f * _step.y - PlaceInSight * viewLength;
    const float bottom = top + _step.y - _contentSpace + _roomBelow;
    return std::min(std::max(position, bottom - viewLength), top);
}

void OVScrollListUIBase::ScrollTowards(const Target& target) {
    constexpr float speed = 12;  // share of the remaining distance per second
    const Vector2 contentPosition = _scroll.ContentPosition();
    const float position = SwapAxesIfHorizontal({-contentPosition.x, contentPosition.y}).y;
    const float viewLength = SwapAxesIfHorizontal(_viewSize).y;
    const float maxPosition = std::max(SwapAxesIfHorizontal(_scroll.ContentSize()).y - viewLength, 0.f);
    const float targetPosition = std::clamp(TargetPosition(target, position), 0.f, maxPosition);
    const float next =
        position + (targetPosition - position) * std::min(speed * float(Time().UnscaledDelta()), 1.f);
    const bool hasArrived = std::abs(targetPosition - next) < 1;
    const Vector2 offset = SwapAxesIfHorizontal({0, hasArrived ? targetPosition : next});
    _scroll.SetContentPosition({-offset.x, offset.y});
    if (hasArrived) _target.reset();
}

// Swaps the axes for horizontal lists. So the layout is the same for all lists: x is across the scroll
// direction, and y along it.
Vector2 OVScrollListUIBase::SwapAxesIfHorizontal(Vector2 size) const {
    return _isHorizontal ? Vector2{size.y, size.x} : size;
}

void OVScrollListUIBase::LayOut() {
    if (_slots.empty()) _slots.push_back(&CreateSlot());  // needed to know the size of a slot
    const Vector2 view = SwapAxesIfHorizontal(_viewSize) - Vector2{_roomBeside, 0},
                  space{_contentSpace, _contentSpace};
    const auto perLine = size_t(_slotsPerLine), lines = (RecordCount() + perLine - 1) / perLine;
    _step = {(view.x + _contentSpace) / float(perLine),
        SwapAxesIfHorizontal(_slots.front()->Self().PreferredSize()).y + _contentSpace};

    const float staggerOffset = _stagger * float(perLine - 1);  // offset of a line's last slot, in lines
    // The first and the last one may be partly visible.
    const size_t linesInSight = size_t(view.y / _step.y + staggerOffset) + 2;
    while (_slots.size() < std::min(linesInSight, lines) * perLine) _slots.push_back(&CreateSlot());
    for (View* slot : _slots) slot->Self().SetSize(SwapAxesIfHorizontal(_step - space));

    _shownRecords.assign(_slots.size(), NoRecord);
    const float length = (float(lines) + staggerOffset) * _step.y - _contentSpace + _roomBelow;
    _scroll.SetContentSize(SwapAxesIfHorizontal({view.x, std::max(length, 0.f)}));
    UpdateContents();
}

void OVScrollListUIBase::UpdateContents() {
    if (_slots.empty()) return;
    const Vector2 contentPosition = _scroll.ContentPosition();
    const float staggerOffset = _stagger * float(_slotsPerLine - 1);
    const auto line = size_t(std::max(
        SwapAxesIfHorizontal({-contentPosition.x, contentPosition.y}).y / _step.y - staggerOffset, 0.f));
    const size_t first = line * size_t(_slotsPerLine);
    for (size_t record = first; record < first + _slots.size(); ++record) ShowRecord(record);
}

// Each record always uses the same slot, so visible slots keep their content while the list scrolls.
void OVScrollListUIBase::ShowRecord(size_t record) {
    const size_t slotIndex = record % _slots.size();
    if (_shownRecords[slotIndex] == record) return;
    _shownRecords[slotIndex] = record;
    View& slot = *_slots[slotIndex];
    slot.Object().SetActive(record < RecordCount());
    if (record >= RecordCount()) return;
    const size_t line = record / size_t(_slotsPerLine), indexInLine = record % size_t(_slotsPerLine);
    const size_t column = _stagger > 0 ? size_t(_slotsPerLine) - 1 - indexInLine : indexInLine;
    const Vector2 offset = SwapAxesIfHorizontal(
        {float(column) * _step.x, (float(line) + _stagger * float(indexInLine)) * _step.y});
    slot.Self().SetPosition({offset.x, -offset.y});
    ApplyData(slot, record);
}

}  // namespace Orvanta
