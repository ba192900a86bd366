/*
 * Collects the duration and main-thread processor time of each frame, from the first picture of
 * the countdown until 30 seconds have added up, then logs averages and extremes and quits. A phase
 * event only sets a flag. The next frame event consumes it and starts the measurement, and later
 * frame events add one sample each to both lists.
 */
#include "debug/RaceMeasurement.h"

#include <algorithm>
#include <numeric>

#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr double SecondsToMeasure = 30;

// Returns the processor time that has been used so far. The clock determines whether this is the time of the
// current thread or of all threads.
double ProcessorSeconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double Mean(const std::vector<double>& values) {
    return std::accumulate(values.begin(), values.end(), 0.) / double(values.size());
}

// Logs how long the game has taken until this event.
void LogStartTime(const char* event) {
    ConsoleLog(Format("{0} after {1:F2} s, {2:F2} s of processor time", event, Time().SinceStart(),
        ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID)));
}

// Takes a copy because nth_element reorders the values. They must not be empty. With 250 values,
// the index is 247, so two values rank above the result.
double Percentile99(std::vector<double> values) {
    const auto percentile = values.begin() + ptrdiff_t(double(values.size()) * 0.99);
    std::nth_element(values.begin(), percentile, values.end());
    return *percentile;
}

}  // namespace

void RaceMeasurement::OnEvent(const GamePhaseChangedEvent& event) {
    _hasCountdownJustBegun = event.Phase == GamePhase::Countdown;
}

// Called before each frame. At this time, the picture of the previous frame has just reached the screen.
void RaceMeasurement::OnEvent(const FrameBeginsEvent& frame) {
    // This clock counts only the calling thread, so differences make sense only if each frame
    // event arrives on the same thread.
    const double mainThreadTime = ProcessorSeconds(CLOCK_THREAD_CPUTIME_ID);
    const int64_t shownPictures = Time().FrameCount();
    const bool isFirstPicture = shownPictures == 1;
    const bool isFirstPictureOfCountdown = _hasCountdownJustBegun;
    _hasCountdownJustBegun = false;
    if (isFirstPicture)
        LogStartTime("First picture");
    else if (isFirstPictureOfCountdown)
        LogStartTime("Countdown");

    if (_isMeasuring) {
        _frameSeconds.push_back(frame.Seconds);
        _mainThreadSeconds.push_back(mainThreadTime - _previousMainThreadTime);
        _measuredSeconds += frame.Seconds;
    } else if (isFirstPictureOfCountdown) {
        // Comes after the branch that adds samples, so the frame that has just ended isn't
        // counted.
        BeginMeasurement();
    }
    // Updated even before the measurement, so that the first sample covers one frame and not all
    // the time since the start.
    _previousMainThreadTime = mainThreadTime;

    // The sum stays 0 until the measurement runs, so Report always has at least one sample.
    if (_measuredSeconds < SecondsToMeasure) return;
    Report();
    Window().Quit();
    StopListening();
}

void RaceMeasurement::BeginMeasurement() {
    _isMeasuring = true;
    _processTimeAtStart = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID);
    _pixels.Restart();
}

void RaceMeasurement::Report() {
    // Threads that run in parallel add up, so the time per frame can exceed the frame's duration:
    // 54 s over 1800 frames is 30 ms each, though 1800 frames in 30 s last only 16.7 ms.
    const double allThreadsSeconds = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID) - _processTimeAtStart;
    const auto frameCount = double(_frameSeconds.size());
    const double longestFrame = *std::ranges::max_element(_frameSeconds);
    ConsoleLog(Format("{0:F1} frames a second; 99 of 100 took less than {1:F1} ms, the longest {2:F1} ms",
        frameCount / _measuredSeconds, 1000 * Percentile99(_frameSeconds), 1000 * longestFrame));
    ConsoleLog(
        Format("The main thread worked {0:F1} ms a frame, 99 of 100 times less than {1:F1} ms; all threads "
               "{2:F1} ms",
            1000 * Mean(_mainThreadSeconds), 1000 * Percentile99(_mainThreadSeconds),
            1000 * allThreadsSeconds / frameCount));
    ConsoleLog(Format("{0:F2} million pixels drawn a frame", _pixels.MillionsPerPicture()));
}

}  // namespace Orvanta
