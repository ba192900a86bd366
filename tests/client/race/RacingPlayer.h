#pragma once

#include <QtCore/QCoreApplication>
#include <memory>
#include <string>

#include "app/GameWindow.h"
#include "controls/InputDevice.h"
#include "controls/OVInputManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/Scenes.h"
#include "program/RaceLoop.h"
#include "screens/SimulatedInput.h"
#include "screens/items/Element.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "stage/Stage.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/TestGames.h"

namespace Orvanta {

// A game with a window, which starts a race without an account, lobby or backend.
class RacingPlayer final : public TestGame {
public:
    explicit RacingPlayer(const MatchChoice& choice = {.Seed = 1})
        : RacingPlayer([&] { return std::make_unique<RaceLoop>(choice); }) {}
    explicit RacingPlayer(Task<> (&startTask)())
        : RacingPlayer([&] { return std::make_unique<RaceLoop>(startTask); }) {}
    explicit RacingPlayer(const std::function<std::unique_ptr<RaceLoop>()>& start) {
        On([&] {
            SetDataFolder(FreshFolder());
            _window = std::make_unique<GameWindow>();
            _stage = std::make_unique<Stage>(*_window);
            _races = start();
            _hands = std::make_unique<InputDevice>();
            // So that the first touch doesn't open the choice of touch controls.
            OVInputManager::Instance().SaveChosenInputType();
        });
    }
    ~RacingPlayer() override {
        On([this] {
            _hands.reset();
            _races.reset();
            _stage.reset();
            _window.reset();
        });
    }

    // Returns the text of the topmost item with this name; empty if there is none.
    std::string Reads(std::string_view item) {
        return On([&] {
            const GameObject* shown = Find(item);
            return shown ? Text(*shown).Get() : "";
        });
    }
    bool Shows(std::string_view item) {
        return On([&] { return Find(item) != nullptr; });
    }
    bool WaitsFor(std::string_view item, std::string_view text) {
        return RunUntil([&] { return Reads(item) == text; }, 20);
    }
    bool WaitsFor(GamePhase phase) {
        return RunUntil([phase] { return OV::CurrentPhase() == phase; });
    }
    void Touch(std::string_view item) {
        RunFrames(1);  // new items get their position in the next frame
        On([&] { SimulatedFinger().Click(Widget(*Find(item))); });
        RunFrames(1);
    }
    void Press(Control key, int frames = 1) {
        On([&] { _hands->Press(key); });
        RunFrames(frames);
        On([&] { _hands->Release(key); });
        RunFrames(1);
    }
    // Takes the last life of all other runners.
    void WinRace() {
        Eliminate([](const OVHeroController& runner) { return !runner.IsLocal(); });
    }
    // Takes the last life of this player's runner.
    void LoseRace() {
        Eliminate([](const OVHeroController& runner) { return runner.IsLocal(); });
    }

private:
    void Eliminate(bool (*isOut)(const OVHeroController&)) {
        On([isOut] {
            for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) {
                if (!isOut(*runner)) continue;
                PlayerManager::Get(runner->GetPlayerRef())->Life = 1;
                runner->OnDead();
            }
        });
    }

    // Returns the topmost item with this name; null if there is none.
    static const GameObject* Find(std::string_view item) {
        const GameObject* found = nullptr;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
            if (each->Object().Name() == item) found = &each->Object();
        return found;
    }
    void RunFrame(double seconds) override {
        _window->RunFrame(seconds);
        // The test doesn't run Qt's event loop, which would delete these objects.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    std::unique_ptr<GameWindow> _window;
    std::unique_ptr<Stage> _stage;
    std::unique_ptr<RaceLoop> _races;
    std::unique_ptr<InputDevice> _hands;
};

}  // namespace Orvanta
