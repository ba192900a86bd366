#pragma once

#include <functional>

#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// An entry in the list of the test room, such as an item or a map.
class TestRoomSlotUI final : public View {
public:
    struct Record {
        std::string Name;
        std::function<void()> OnClicked;
    };
    void ApplyData(const Record& data);

private:
    void OnCreated() override;

    Record _data;
    Button _button;
    Text _name;
    BIND(_button, _name)
};
class TestRoomListUI final : public OVScrollListUI<TestRoomSlotUI> {};

}  // namespace Orvanta
