#pragma once

#include <ctime>
#include <vector>

#include "app/DrawnPixels.h"
#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "match/phases/GamePhaseChangedEvent.h"

namespace Orvanta {

// Measures how soon a race begins and how smoothly it runs, for `./play --measure`. Logs the results and
// quits the game 30 seconds after the start of the countdown.
class RaceMeasurement final : Listeners<FrameBeginsEvent, GamePhaseChangedEvent> {
public:
    RaceMeasurement() { StartListening(); }

private:
    void OnEvent(const FrameBeginsEvent& frame) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void BeginMeasurement();
    void Report();  // logs the results

    bool _hasCountdownJustBegun = false;  // since the last FrameBeginsEvent
    bool _isMeasuring = false;            // from the first picture of the countdown
    double _measuredSeconds = 0;
    std::vector<double> _frameSeconds, _mainThreadSeconds;  // durations and processor times of all frames
    double _previousMainThreadTime = 0;  // processor time of the main thread up to the last frame
    double _processTimeAtStart = 0;      // processor time of all threads before the race
    DrawnPixels _pixels{Window()};
};

}  // namespace Orvanta
