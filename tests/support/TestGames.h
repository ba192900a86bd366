#pragma once

#include <concepts>
#include <memory>
#include <utility>
#include <vector>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "support/LoopbackTransport.h"

namespace Orvanta {

// A complete game instance on a driven clock. A test derives from this class to add members that belong to
// the game.
class TestGame {
public:
    // Calls `code` with this game instance as the current one.
    template <class Code>
    auto On(const Code& code) {
        const GameInstance::Scope scope(_instance);
        return code();
    }

    TestGame() {
        On([] {
            Time().Drive({});
            DataManager::Load();
        });
    }
    virtual ~TestGame() = default;

    void RunFrames(int count) {
        for (; count > 0; --count) {
            ++_framesDue;
            if (_framesOfRest > 0 && --_framesOfRest > 0) continue;
            On([this] { RunFrame(std::exchange(_framesDue, 0) / 60.); });
        }
    }
    // Advances the game by several frames in one step, for tests that only wait.
    void RunAsOne(int frames) {
        _framesOfRest = frames;
        RunFrames(frames);
    }
    // Runs until the condition holds, for at most `seconds`. Returns whether it holds.
    template <class Condition>
    bool RunUntil(const Condition& isSo, int seconds = 60) {
        for (int frame = 0; frame < seconds * 60 && !On(isSo); ++frame) RunFrames(1);
        return On(isSo);
    }
    // Simulates a busy machine: the next frames are left out, and their time passes in one frame afterwards.
    void StandStill(double seconds) { _framesOfRest = int(seconds * 60); }

protected:
    virtual void RunFrame(double seconds) { Orvanta::RunFrame(seconds); }

private:
    GameInstance _instance;
    int _framesDue = 0, _framesOfRest = 0;
};

// Several games in one process that are connected to each other and advance frame by frame. The first is the
// host.
template <std::derived_from<TestGame> Game>
class TestGames {
public:
    explicit TestGames(LineQuality quality = {}, uint32_t seed = 1) : _network(quality, seed) {}
    ~TestGames() { EndAll(); }

    Game& Add() { return *_games.emplace_back(std::make_unique<Game>()); }
    Game& operator[](int number) { return *_games[size_t(number)]; }
    int Count() const { return int(_games.size()); }
    // Returns the game's transport; that of the first game listens.
    std::unique_ptr<Transport> Link(int number) { return number ? _network.Connect() : _network.Listen(); }

    void RunFrames(int count) {
        for (; count > 0; --count) {
            _network.Advance(1. / 60);
            for (const auto& game : _games)
                if (game) game->RunFrames(1);
        }
    }
    void End(int number) { _games[size_t(number)].reset(); }
    void EndAll() {
        while (!_games.empty()) _games.pop_back();  // clients quit before the host, as in real matches
    }

private:
    LoopbackNetwork _network;
    std::vector<std::unique_ptr<Game>> _games;
};

}  // namespace Orvanta
