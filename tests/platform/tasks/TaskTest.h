#pragma once

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "loop/Frame.h"

namespace Orvanta {

// Runs a game instance on a driven clock with 60 frames a second, and collects what it logs.
class TaskTest : public testing::Test {
protected:
    TaskTest() { Time().Drive({}); }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) RunFrame(1.0 / 60);
    }

    std::vector<std::string> logged;
    std::optional<GameInstance> instance{std::in_place};

private:
    GameInstance::Scope _scope{*instance};
    const LogRedirection _capture{[this](LogLevel, std::string_view text) { logged.emplace_back(text); }};
};

}  // namespace Orvanta
