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

// A whole game, as a program runs it, on a clock that the test drives. What a test keeps for it is a member of a class
// that derives from this one.
class TestGame {
public:
    // Code of a game runs with its peer current.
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
    // All of them in one, for whoever only waits.
    void RunAsOne(int frames) {
        _framesOfRest = frames;
        RunFrames(frames);
    }
    // Until then at latest; false if it still isn't so.
    template <class Condition>
    bool RunUntil(const Condition& isSo, int seconds = 60) {
        for (int frame = 0; frame < seconds * 60 && !On(isSo); ++frame) RunFrames(1);
        return On(isSo);
    }
    // Like a machine that is busy: all that it has missed comes in one frame afterwards.
    void StandStill(double seconds) { _framesOfRest = int(seconds * 60); }

protected:
    virtual void RunFrame(double seconds) { Orvanta::RunFrame(seconds); }

private:
    GameInstance _instance;
    int _framesDue = 0, _framesOfRest = 0;
};

// Several of them in one process that play with each other, frame by frame. The first is the host.
template <std::derived_from<TestGame> Game>
class TestGames {
public:
    explicit TestGames(LineQuality quality = {}, uint32_t seed = 1) : _network(quality, seed) {}
    ~TestGames() { EndAll(); }

    Game& Add() { return *_games.emplace_back(std::make_unique<Game>()); }
    Game& operator[](int number) { return *_games[size_t(number)]; }
    int Count() const { return int(_games.size()); }
    // Its end of the line between them.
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
        while (!_games.empty()) _games.pop_back();  // clients first, as in life
    }

private:
    LoopbackNetwork _network;
    std::vector<std::unique_ptr<Game>> _games;
};

}  // namespace Orvanta
