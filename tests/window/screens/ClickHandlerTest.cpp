/*
 * Checks that a held item notifies its listeners at once, then again and again until the finger
 * lifts, and that the long press still counts as one click. The test writes its own QML file for
 * the screen and adds the folder before it creates the screen.
 */
#include "screens/ClickHandler.h"

#include "app/QmlFiles.h"
#include "core/Files.h"
#include "screens/Screen.h"
#include "screens/SimulatedInput.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {

class HeldScreen final : public Screen {
public:
    // The name matches the objectName in the QML file below.
    Ref<ClickHandler> _held;
    BIND(_held)
};
REGISTER_COMPONENT(HeldScreen)

namespace {

class ClickHandlers : public TestWindow {};

TEST_F(ClickHandlers, NotifyRepeatedlyWhileHeld) {
    const std::string files = FreshFolder();
    ReplaceFile(files + "/HeldScreen.qml", R"(import QtQuick
        import Orvanta
        ScreenFrame {
            Item { objectName: "_held"; width: 200; height: 200; Game.components: [{ type: "ClickHandler" }] }
        })");
    AddQmlFolder(files);
    HeldScreen& screen = View::Create<HeldScreen>();
    int holds = 0, clicks = 0;
    screen._held->PointerHold.Add([&] { ++holds; });
    screen._held->PointerClick.Add([&] { ++clicks; });
    RunFrames(1);

    SimulatedFinger finger;
    finger.Press(Widget(screen._held->Object()));
    RunFrames(1);
    EXPECT_EQ(holds, 1) << "the first notification should come at once";
    // These 22 frames have room for three more tenths of a second but not for a fourth, so the
    // count goes from 1 to 4.
    RunFrames(22);
    EXPECT_EQ(holds, 4) << "the notification should repeat each tenth of a second";
    finger.Release();
    RunFrames(22);
    EXPECT_EQ(holds, 4);
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace Orvanta
