#pragma once

#include <gtest/gtest.h>

#include "app/GameWindow.h"
#include "core/Clock.h"
#include "core/GameInstance.h"

namespace Orvanta {

// A test with a game in an invisible window, and with a clock that only advances with its frames.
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
