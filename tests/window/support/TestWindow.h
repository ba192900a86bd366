#pragma once

#include <gtest/gtest.h>

#include "app/GameWindow.h"
#include "core/Clock.h"
#include "core/GameInstance.h"

namespace Orvanta {

// A game in a window that nobody sees, on a clock that the test drives.
class TestWindow : public testing::Test {
protected:
    TestWindow();

    void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }

private:
    GameInstance _instance;
    GameInstance::Scope _scope{_instance};
    GameWindow _window;
};

}  // namespace Orvanta
