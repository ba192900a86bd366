#pragma once

#include <optional>
#include <vector>

#include "screens/Screen.h"
#include "tasks/Task.h"

namespace Orvanta {

// Where the slots of a long list lie. There are only as many as can be seen: those that scroll out of sight come back at
// the other end, with another record.
class OVScrollListUIBase : public View {
public:
    void ScrollToStart() { _scroll.SetContentPosition({}); }
    // In a moment, so far that what follows is seen too.
    void ScrollTo(size_t record) { _target = {record}; }
    static constexpr float PlaceInSight = 0.3f;  // of what is seen; there it comes to lie
    // No farther than it takes to see all of it, and of `roomBelow` what hangs below it.
    Task<> ScrollIntoSight(size_t record);

    size_t FetchedDataCount() const { return RecordCount(); }
    bool IsScrollListReady() const { return !_slots.empty() && !_target; }  // its slots are where they will be

protected:
    virtual View& CreateSlot() = 0;
    virtual void ApplyData(View& slot, size_t record) = 0;
    virtual size_t RecordCount() const = 0;
    void OnRecordsChanged();

private:
    struct Target {
        size_t Record = 0;
        bool IsSeenEnough = false;  // once all of it is in sight
    };

    void OnCreated() override;
    void OnUpdate() override;

    void LayOut();
    void Approach(const Target& target);
    float WayTo(const Target& target, float now) const;
    void UpdateContents();
    void Show(size_t record);
    Vector2 Turned(Vector2 size) const;

    int _slotsPerLine = 1;
    float _contentSpace = 16;  // between slots
    float _stagger = 0;        // how much of a slot each next one, to the left, lies further on
    float _roomBelow = 0;      // the last line
    float _roomBeside = 0;     // all lines: for the bar, where cards would reach below it
    TEMPLATE_FIELDS(_slotsPerLine, _contentSpace, _stagger, _roomBelow, _roomBeside)

    ScrollView _scroll;
    bool _isLying = false;
    std::vector<View*> _slots;
    std::vector<size_t> _shown;     // the record in each of them
    std::optional<Target> _target;  // on the way there
    Vector2 _seenSize;
    Vector2 _step;  // from a slot to the next, across the way and along it
};

// Any number of records, each in a slot. It sits on a ScrollArea, and goes the way that this can be moved; across it, slots
// share the room.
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
