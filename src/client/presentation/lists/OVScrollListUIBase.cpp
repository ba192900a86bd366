#include "presentation/lists/OVScrollListUIBase.h"

#include <algorithm>
#include <cmath>

#include "core/Clock.h"
#include "screens/Pointer.h"
#include "tasks/Waits.h"

namespace Orvanta {

constexpr size_t Nothing = -1;

void OVScrollListUIBase::OnCreated() {
    _scroll = ScrollView(Object());
    _isLying = !_scroll.Movement().Vertical;
    _scroll.Changed().Add([this](Vector2) { UpdateContents(); });
}

void OVScrollListUIBase::OnRecordsChanged() {
    ForgetClicks(Object());
    _seenSize = {};
    OnUpdate();
}

// Updates the layout when the size has changed, because the window can be resized at any time.
void OVScrollListUIBase::OnUpdate() {
    const Vector2 size = _scroll.Size();
    if (size != _seenSize) {
        _seenSize = size;
        LayOut();
    }
    if (_target) Approach(*_target);
}

Task<> OVScrollListUIBase::ScrollIntoSight(size_t record) {
    _target = {record, true};
    co_await Until([this] { return !_target; });
}

float OVScrollListUIBase::WayTo(const Target& target, float now) const {
    const float seen = Turned(_seenSize).y, top = float(target.Record / size_t(_slotsPerLine)) * _step.y;
    if (!target.IsSeenEnough) return top + 0.5f * _step.y - PlaceInSight * seen;
    const float bottom = top + _step.y - _contentSpace + _roomBelow;
    return std::min(std::max(now, bottom - seen), top);
}

void OVScrollListUIBase::Approach(const Target& target) {
    constexpr float speed = 12;
    const Vector2 moved = _scroll.ContentPosition();
    const float now = Turned({-moved.x, moved.y}).y, seen = Turned(_seenSize).y;
    const float farthest = std::max(Turned(_scroll.ContentSize()).y - seen, 0.f);
    const float wanted = std::clamp(WayTo(target, now), 0.f, farthest);
    const float next = now + (wanted - now) * std::min(speed * float(Time().UnscaledDelta()), 1.f);
    const bool isThere = std::abs(wanted - next) < 1;
    const Vector2 way = Turned({0, isThere ? wanted : next});
    _scroll.SetContentPosition({-way.x, way.y});
    if (isThere) _target.reset();
}

// Swaps the axes for horizontal lists. So the layout is the same for all lists: x is across the scroll
// direction, and y along it.
Vector2 OVScrollListUIBase::Turned(Vector2 size) const {
    return _isLying ? Vector2{size.y, size.x} : size;
}

void OVScrollListUIBase::LayOut() {
    if (_slots.empty()) _slots.push_back(&CreateSlot());  // needed to know the size of a slot
    const Vector2 seen = Turned(_seenSize) - Vector2{_roomBeside, 0}, space{_contentSpace, _contentSpace};
    const auto perLine = size_t(_slotsPerLine), lines = (RecordCount() + perLine - 1) / perLine;
    _step = {(seen.x + _contentSpace) / float(perLine),
        Turned(_slots.front()->Self().PreferredSize()).y + _contentSpace};

    const float late = _stagger * float(perLine - 1);  // offset of a line's last slot, in lines
    // The first and the last one may be partly visible.
    const size_t linesInSight = size_t(seen.y / _step.y + late) + 2;
    while (_slots.size() < std::min(linesInSight, lines) * perLine) _slots.push_back(&CreateSlot());
    for (View* slot : _slots) slot->Self().SetSize(Turned(_step - space));

    _shown.assign(_slots.size(), Nothing);
    const float length = (float(lines) + late) * _step.y - _contentSpace + _roomBelow;
    _scroll.SetContentSize(Turned({seen.x, std::max(length, 0.f)}));
    UpdateContents();
}

void OVScrollListUIBase::UpdateContents() {
    if (_slots.empty()) return;
    const Vector2 moved = _scroll.ContentPosition();
    const float late = _stagger * float(_slotsPerLine - 1);
    const auto line = size_t(std::max(Turned({-moved.x, moved.y}).y / _step.y - late, 0.f));
    const size_t first = line * size_t(_slotsPerLine);
    for (size_t record = first; record < first + _slots.size(); ++record) Show(record);
}

// Each record always uses the same slot, so visible slots keep their content while the list scrolls.
void OVScrollListUIBase::Show(size_t record) {
    const size_t place = record % _slots.size();
    if (std::exchange(_shown[place], record) == record) return;
    View& slot = *_slots[place];
    slot.Object().SetActive(record < RecordCount());
    if (record >= RecordCount()) return;
    const size_t line = record / size_t(_slotsPerLine), beside = record % size_t(_slotsPerLine);
    const size_t column = _stagger > 0 ? size_t(_slotsPerLine) - 1 - beside : beside;
    const Vector2 way = Turned({float(column) * _step.x, (float(line) + _stagger * float(beside)) * _step.y});
    slot.Self().SetPosition({way.x, -way.y});
    ApplyData(slot, record);
}

}  // namespace Orvanta
