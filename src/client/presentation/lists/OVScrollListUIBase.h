#pragma once

#include <optional>
#include <vector>

#include "screens/Screen.h"
#include "tasks/Task.h"

namespace Orvanta {

// Lays out the slots of a long list, in lines across the scroll direction. There are only as many slots as
// can be visible: a slot that scrolls out of view is used for another record at the other end.
class OVScrollListUIBase : public View {
public:
    void ScrollToStart() { _scroll.SetContentPosition({}); }
    // Scrolls smoothly until the record is at the fraction TargetFractionOfView of the view's length. Some
    // records after it are then visible too.
    void ScrollTo(size_t record) { _target = {.Record = record}; }
    static constexpr float TargetFractionOfView = 0.3f;  // 0 is the start of the view, 1 its end
    // Scrolls only as far as needed to show the whole record and the free space below it (see _roomBelow).
    // The task is done when the list has stopped scrolling.
    Task<> ScrollIntoSight(size_t record);

    size_t FetchedDataCount() const { return RecordCount(); }  // returns the number of records
    // Returns whether the list has slots and isn't scrolling to a record.
    bool IsScrollListReady() const { return !_slots.empty() && !_target; }

protected:
    virtual View& CreateSlot() = 0;
    virtual void ApplyData(View& slot, size_t record) = 0;
    virtual size_t RecordCount() const = 0;
    void OnRecordsChanged();  // a derived class calls this when it has got new records

private:
    struct Target {
        size_t Record = 0;
        bool OnlyUntilVisible = false;  // scroll only until the whole record is visible
    };

    void OnCreated() override;
    void OnUpdate() override;

    void LayOut();
    void PrepareSlots(size_t lineCount);
    float ContentLength(size_t lineCount) const;
    void ScrollTowards(const Target& target);
    float TargetPosition(const Target& target) const;
    void UpdateContents();
    void ShowRecord(size_t record);
    Vector2 SlotPosition(size_t record) const;
    Vector2 SwapAxesIfHorizontal(Vector2 size) const;
    // Returns by how many lines the last slot of a line is further along the list than the first one. For
    // example, this is 1 if a line has 3 slots and _stagger is 0.5.
    float LastSlotOffsetInLines() const { return _stagger * float(_slotsPerLine - 1); }
    float ViewWidth() const { return SwapAxesIfHorizontal(_viewSize).x; }   // across the scroll direction
    float ViewLength() const { return SwapAxesIfHorizontal(_viewSize).y; }  // along the scroll direction
    // How far the list is scrolled from its start.
    float ScrollPosition() const;
    void SetScrollPosition(float position);

    int _slotsPerLine = 1;
    float _contentSpace = 16;  // between slots
    // How far each slot is offset in the scroll direction from its right neighbour, as a fraction of the
    // distance from one line to the next.
    float _stagger = 0;
    float _roomBelow = 0;   // space after the last line, for example for the menus of its slots
    float _roomBeside = 0;  // space beside all lines, for the scroll bar
    TEMPLATE_FIELDS(_slotsPerLine, _contentSpace, _stagger, _roomBelow, _roomBeside)

    ScrollView _scroll;
    bool _isHorizontal = false;
    std::vector<View*> _slots;
    std::vector<size_t> _shownRecords;  // the record in each slot, or NoRecord
    std::optional<Target> _target;      // the record to which the list is scrolling
    Vector2 _viewSize;
    float _slotStep = 0;  // from one slot of a line to the next
    float _lineStep = 0;  // from one line to the next
};

// Shows any number of records, each in a slot. Add this component to a ScrollArea. The list scrolls in the
// area's direction, and the slots of a line share the space across it.
//
//     class MapListUI final : public OVScrollListUI<MapSlotUI> {};  // MapSlotUI has a Record, and ApplyData(record)
//     REGISTER_COMPONENT(MapListUI)
//
//     ScrollArea { objectName: "_maps"; property int slotsPerLine: 3 }
template <std::derived_from<View> Slot>
class OVScrollListUI : public OVScrollListUIBase {
public:
    using Record = typename Slot::Record;

    void SetData(std::vector<Record> records) {
        _slotData = std::move(records);
        OnRecordsChanged();
    }
    const std::vector<Record>& Data() const { return _slotData; }

private:
    View& CreateSlot() override { return View::Create<Slot>(&Object()); }
    void ApplyData(View& slot, size_t record) override {
        static_cast<Slot&>(slot).ApplyData(_slotData[record]);
    }
    size_t RecordCount() const override { return _slotData.size(); }

    std::vector<Record> _slotData;
};

}  // namespace Orvanta
