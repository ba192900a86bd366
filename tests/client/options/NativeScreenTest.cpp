/*
 * Checks that Alt+Enter and F11 switch the window between full screen and normal, that Enter alone
 * doesn't, and that a new NativeScreen restores the stored state.
 */
#include "options/NativeScreen.h"

#include "controls/InputDevice.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

class NativeScreenTest : public TestWindow {
protected:
    NativeScreenTest() { SetDataFolder(FreshFolder()); }

    void Press(std::initializer_list<Control> keys) {
        InputDevice hands;
        for (const Control key : keys) {
            hands.Press(key);
            RunFrames(1);
        }
        hands.ReleaseAll();
        RunFrames(1);
    }
};

TEST_F(NativeScreenTest, TogglesFullScreenWithKeysAndStoresIt) {
    NativeScreen screen;
    EXPECT_FALSE(Window().FullScreen());
    Press({"<Keyboard>/enter"});
    EXPECT_FALSE(Window().FullScreen());
    Press({"<Keyboard>/leftAlt", "<Keyboard>/enter"});
    EXPECT_TRUE(Window().FullScreen());
    Press({"<Keyboard>/f11"});
    EXPECT_FALSE(Window().FullScreen());
    Press({"<Keyboard>/f11"});

    // The third toggle has just stored full screen. The window is reset without keys, so only the
    // constructor of `nextStart` can make it full again.
    Window().SetFullScreen(false);
    const NativeScreen nextStart;
    EXPECT_TRUE(Window().FullScreen());
}

}  // namespace
}  // namespace Orvanta
