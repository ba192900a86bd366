#pragma once

#include <ctime>
#include <vector>

#include "app/DrawnPoints.h"
#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "match/phases/GamePhaseChangedEvent.h"

namespace Orvanta {

// How soon a race begins and how smoothly it runs, for `./play --measure`: the log tells it after a while, and the game
// ends.
class RaceMeasurement final : Listeners<FrameBeginsEvent, GamePhaseChangedEvent> {
public:
    RaceMeasurement() { StartListening(); }

private:
    void OnEvent(const FrameBeginsEvent& frame) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void Report();

    GamePhase _phase = GamePhase::None;
    bool _isShown = false;  // the phase, on the screen
    bool _isRacing = false;
    double _racing = 0;  // seconds
    std::vector<double> _frames, _work;
    double _workBefore = 0, _processorBefore = 0;
    DrawnPoints _points{Window()};
};

}  // namespace Orvanta
