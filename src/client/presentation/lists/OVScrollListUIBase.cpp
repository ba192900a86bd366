#include "presentation/lists/OVScrollListUIBase.h"

#include <algorithm>
#include <cmath>

#include "core/Clock.h"
#include "screens/Pointer.h"
#include "tasks/Waits.h"

namespace Orvanta {

constexpr size_t NoRecord = -1;  // the slot has to be updated before it is visible

void OVScrollListUIBase::OnCreated() {
    _scroll = ScrollView(Object());
    _isHorizontal = !_scroll.Movement().Vertical;
    _scroll.Changed().Add([this](Vector2 /*fraction*/) { UpdateContents(); });
}

void OVScrollListUIBase::OnRecordsChanged() {
    ForgetClicks(Object());
    _viewSize = {};  // makes OnUpdate lay out the slots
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
    _target = {.Record = record, .OnlyUntilVisible = true};
    co_await Until([this] { return !_target; });
}

// Returns the position to which the list must scroll for this target.
float OVScrollListUIBase::TargetPosition(const Target& target) const {
    const size_t line = target.Record / size_t(_slotsPerLine);
    const float lineStart = float(line) * _lineStep;
    if (!target.OnlyUntilVisible) {  // the middle of the line goes to a fixed place in the view
        const float lineMiddle = lineStart + 0.5f * _lineStep;
        const float distanceFromViewStart = TargetFractionOfView * ViewLength();
        return lineMiddle - distanceFromViewStart;
    }
    const float lineEnd = lineStart + _lineStep - _contentSpace;  // without the space after the line
    // In some lists, a slot can open a menu below its line. The space for this menu should be visible too.
    const float menuEnd = lineEnd + _roomBelow;
    const float minPosition = menuEnd - ViewLength();  // the menu ends at the end of the view
    const float maxPosition = lineStart;               // the line begins at the start of the view
    // Between these positions, everything is visible, so the list needn't scroll. If the view is too short
    // for the line and its menu, `minPosition` exceeds `maxPosition`. Then the line has priority.
    return std::min(std::max(ScrollPosition(), minPosition), maxPosition);
}

// Called in each frame until the list has reached the target. Scrolls by a fraction of the remaining
// distance, so that the list slows down smoothly.
void OVScrollListUIBase::ScrollTowards(const Target& target) {
    constexpr float speed = 12;  // per second, as a multiple of the remaining distance
    const float maxPosition = std::max(SwapAxesIfHorizontal(_scroll.ContentSize()).y - ViewLength(), 0.f);
    const float targetPosition = std::clamp(TargetPosition(target), 0.f, maxPosition);
    const float fraction = std::min(speed * float(Time().UnscaledDelta()), 1.f);
    const float nextPosition = ScrollPosition() + (targetPosition - ScrollPosition()) * fraction;
    const bool hasArrived = std::abs(targetPosition - nextPosition) < 1;
    SetScrollPosition(hasArrived ? targetPosition : nextPosition);
    if (hasArrived) _target.reset();
}

// Returns how far the content has moved from its start: to the left (towards negative x) in a horizontal
// list, and up (towards positive y) in a vertical one.
float OVScrollListUIBase::ScrollPosition() const {
    const Vector2 contentPosition = _scroll.ContentPosition();
    return SwapAxesIfHorizontal({-contentPosition.x, contentPosition.y}).y;
}

void OVScrollListUIBase::SetScrollPosition(float position) {
    const Vector2 offset = SwapAxesIfHorizontal({0, position});
    _scroll.SetContentPosition({-offset.x, offset.y});
}

// Converts between the screen's axes and the axes of the list. In the list, x is across the scroll direction
// and y is along it, so that the layout is the same for horizontal and vertical lists.
Vector2 OVScrollListUIBase::SwapAxesIfHorizontal(Vector2 size) const {
    return _isHorizontal ? Vector2{size.y, size.x} : size;
}

// Creates enough slots for the lines that can be visible at once, and sets their size.
void OVScrollListUIBase::PrepareSlots(size_t lineCount) {
    constexpr size_t partlyVisibleLines = 2;  // the first and the last visible line
    const size_t maxVisibleLines =
        size_t(ViewLength() / _lineStep + LastSlotOffsetInLines()) + partlyVisibleLines;
    const size_t slotCount = std::min(maxVisibleLines, lineCount) * size_t(_slotsPerLine);
    while (_slots.size() < slotCount) _slots.push_back(&CreateSlot());
    const Vector2 slotSize{_slotStep - _contentSpace, _lineStep - _contentSpace};
    for (View* slot : _slots) slot->Self().SetSize(SwapAxesIfHorizontal(slotSize));
    _shownRecords.assign(_slots.size(), NoRecord);
}

// Places all slots anew, because the records or the size of the list have changed.
void OVScrollListUIBase::LayOut() {
    if (_slots.empty()) _slots.push_back(&CreateSlot());  // needed to know the size of a slot
    const float lineWidth = ViewWidth() - _roomBeside;    // the scroll bar is beside the lines
    const float slotLength = SwapAxesIfHorizontal(_slots.front()->Self().PreferredSize()).y;
    const auto slotsPerLine = size_t(_slotsPerLine);
    // A step is the size of a slot and the space after it. The last slot of a line needs no space after it,
    // so all steps together are longer than the line by one space.
    _slotStep = (lineWidth + _contentSpace) / float(slotsPerLine);
    _lineStep = slotLength + _contentSpace;

    const size_t lineCount = (RecordCount() + slotsPerLine - 1) / slotsPerLine;  // rounded up
    PrepareSlots(lineCount);
    _scroll.SetContentSize(SwapAxesIfHorizontal({lineWidth, ContentLength(lineCount)}));
    UpdateContents();
}

// Returns the length of all lines and of the free space after them, along the scroll direction.
float OVScrollListUIBase::ContentLength(size_t lineCount) const {
    // In a staggered list, the last slot of a line ends further down the list than the first one.
    const float lengthInLines = float(lineCount) + LastSlotOffsetInLines();
    const float lastSlotEnd = lengthInLines * _lineStep - _contentSpace;  // without the space after the line
    return std::max(lastSlotEnd + _roomBelow, 0.f);
}

// Shows all records that can be visible at the current scroll position.
void OVScrollListUIBase::UpdateContents() {
    if (_slots.empty()) return;
    // In a staggered list, the last slot of a line is further down than the first one. So it can still be
    // visible when the first one isn't any more.
    const auto firstLine = size_t(std::max(ScrollPosition() / _lineStep - LastSlotOffsetInLines(), 0.f));
    const size_t firstRecord = firstLine * size_t(_slotsPerLine);
    for (size_t record = firstRecord; record < firstRecord + _slots.size(); ++record) ShowRecord(record);
}

// Returns the position of a record's slot, relative to the start of the content.
Vector2 OVScrollListUIBase::SlotPosition(size_t record) const {
    const size_t line = record / size_t(_slotsPerLine), indexInLine = record % size_t(_slotsPerLine);
    // In a staggered line, the rightmost slot is nearest to the start of the list, so it has the first
    // record.
    const size_t column = _stagger > 0 ? size_t(_slotsPerLine) - 1 - indexInLine : indexInLine;
    const float offsetInLine = float(column) * _slotStep;
    const float offsetOfLine = (float(line) + _stagger * float(indexInLine)) * _lineStep;
    const Vector2 offset = SwapAxesIfHorizontal({offsetInLine, offsetOfLine});
    return {offset.x, -offset.y};
}

// Shows the record in its slot, or hides the slot if there is no such record. A record always has the same
// slot, so a visible slot needn't be filled again when the list scrolls.
void OVScrollListUIBase::ShowRecord(size_t record) {
    const size_t slotIndex = record % _slots.size();
    if (_shownRecords[slotIndex] == record) return;
    _shownRecords[slotIndex] = record;
    View& slot = *_slots[slotIndex];
    slot.Object().SetActive(record < RecordCount());
    if (record >= RecordCount()) return;
    slot.Self().SetPosition(SlotPosition(record));
    ApplyData(slot, record);
}

}  // namespace Orvanta
