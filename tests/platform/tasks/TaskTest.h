#pragma once

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "loop/Frame.h"

namespace Orvanta {

// A peer on a driven clock, 60 frames a second, and what it logs.
class TaskTest : public testing::Test {
protected:
    TaskTest() { Time().Drive({}); }
    ~TaskTest() override { ReplaceConsoleLog(_before); }

    static void Frames(int count) {
        for (int i = 0; i < count; ++i) RunFrame(1.0 / 60);
    }

    std::vector<std::string> logged;
    std::optional<Peer> peer{std::in_place};

private:
    Peer::Scope _scope{*peer};
    LogSink _before =
        ReplaceConsoleLog([this](LogLevel, std::string_view text) { logged.emplace_back(text); });
};

}  // namespace Orvanta
