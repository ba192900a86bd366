#pragma once

#include <functional>

#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// One of the things that can be tried.
class TestRoomSlotUI final : public View {
public:
    struct Record {
        std::string Name;
        std::function<void()> Try;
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
