#pragma once

#include <concepts>
#include <memory>
#include <utility>
#include <vector>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "support/LoopbackNetwork.h"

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
            ++_dueFrames;
            if (_framesToMerge > 0 && --_framesToMerge > 0) continue;
            const double seconds = std::exchange(_dueFrames, 0) / 60.;
            On([&] { RunFrame(seconds); });
        }
    }
    // Advances the game by several frames in one step, for tests that only wait.
    void RunInOneStep(int frames) {
        _framesToMerge = frames;
        RunFrames(frames);
    }
    // Runs until the condition is true, for at most `seconds`. Returns whether it is true.
    template <class Condition>
    bool RunUntil(const Condition& condition, int seconds = 60) {
        for (int frame = 0; frame < seconds * 60 && !On(condition); ++frame) RunFrames(1);
        return On(condition);
    }
    // Simulates a busy machine: the next frames are left out, and their time passes in one frame afterwards.
    void HangFor(double seconds) { _framesToMerge = int(seconds * 60); }

protected:
    virtual void RunFrame(double seconds) { Orvanta::RunFrame(seconds); }

private:
    GameInstance _instance;
    int _dueFrames = 0;      // frames whose time has yet to pass in the game
    int _framesToMerge = 0;  // frames that are left to merge into one step
};

// Several games in one process that are connected to each other and advance frame by frame. The first is the
// host.
template <std::derived_from<TestGame> Game>
class TestGames {
public:
    explicit TestGames(ConnectionQuality quality = {}, uint32_t seed = 1) : _network(quality, seed) {}
    ~TestGames() { QuitAll(); }

    Game& Add() { return *_games.emplace_back(std::make_unique<Game>()); }
    Game& operator[](int number) { return *_games[size_t(number)]; }
    int Count() const { return int(_games.size()); }
    // Returns the game's transport; that of the first game listens.
    std::unique_ptr<Transport> CreateTransport(int number) {
        return number ? _network.Connect() : _network.Listen();
    }

    void RunFrames(int count) {
        for (; count > 0; --count) {
            _network.Advance(1. / 60);
            for (const auto& game : _games)
                if (game) game->RunFrames(1);
        }
    }
    void Quit(int number) { _games[size_t(number)].reset(); }
    void QuitAll() {
        while (!_games.empty()) _games.pop_back();  // clients quit before the host, as in real matches
    }

private:
    LoopbackNetwork _network;
    std::vector<std::unique_ptr<Game>> _games;
};

}  // namespace Orvanta
