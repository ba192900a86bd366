/*
 * Shows a record's name, and runs the record's action when the button is clicked.
 */
#include "testroom/TestRoomSlotUI.h"

#include "interfaces/Screens.h"

namespace Orvanta {

REGISTER_COMPONENT(TestRoomSlotUI)
REGISTER_COMPONENT(TestRoomListUI)

void TestRoomSlotUI::OnCreated() {
    // Reads _data at the click, so ApplyData can change the record afterwards.
    _button.Clicked().Add([this] {
        try {
            _data.OnClicked();
        } catch (const std::exception& error) {
            Screens->Announce(error.what());
        }
    });
}

void TestRoomSlotUI::ApplyData(const Record& data) {
    _data = data;
    _name.Set(data.Name);
}

}  // namespace Orvanta
