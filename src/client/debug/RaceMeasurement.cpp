#include "debug/RaceMeasurement.h"

#include <algorithm>
#include <numeric>

#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr double Length = 30;  // seconds of a race that are measured

double ProcessorSeconds(clockid_t whose) {
    timespec time{};
    clock_gettime(whose, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double Mean(const std::vector<double>& values) {
    return std::accumulate(values.begin(), values.end(), 0.) / double(values.size());
}

// Returns the 99th percentile.
double NearlyWorst(std::vector<double> values) {
    const auto nearlyLast = values.begin() + ptrdiff_t(double(values.size()) * 0.99);
    std::nth_element(values.begin(), nearlyLast, values.end());
    return *nearlyLast;
}

}  // namespace

void RaceMeasurement::OnEvent(const GamePhaseChangedEvent& event) {
    _phase = event.Phase;
    _isShown = false;
}

// When a frame begins, the picture of the previous one has reached the screen.
void RaceMeasurement::OnEvent(const FrameBeginsEvent& frame) {
    const double work = ProcessorSeconds(CLOCK_THREAD_CPUTIME_ID);
    const bool isFirst = Time().FrameCount() == 1;
    if (isFirst || (_phase == GamePhase::Countdown && !_isShown))
        ConsoleLog(
            Format("{0} after {1:F2} s, {2:F2} s of processor time", isFirst ? "First picture" : "Countdown",
                Time().SinceStart(), ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID)));
    if (_isRacing) {
        _frames.push_back(frame.Seconds);
        _work.push_back(work - _workBefore);
        _racing += frame.Seconds;
    } else {
        _processorBefore = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID);
        _points.PerPicture();
    }
    _isShown = true;
    _isRacing = _isRacing || _phase == GamePhase::Countdown;
    _workBefore = work;
    if (_racing < Length) return;
    Report();
    Window().Quit();
    StopListening();
}

void RaceMeasurement::Report() {
    const double processor = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID) - _processorBefore;
    ConsoleLog(Format("{0:F1} frames a second; 99 of 100 took less than {1:F1} ms, the longest {2:F1} ms",
        double(_frames.size()) / _racing, 1000 * NearlyWorst(_frames),
        1000 * *std::ranges::max_element(_frames)));
    ConsoleLog(
        Format("The main thread worked {0:F1} ms a frame, 99 of 100 times less than {1:F1} ms; all threads "
               "{2:F1} ms",
            1000 * Mean(_work), 1000 * NearlyWorst(_work), 1000 * processor / double(_frames.size())));
    ConsoleLog(Format("{0:F2} million points drawn a frame", _points.PerPicture()));
}

}  // namespace Orvanta
