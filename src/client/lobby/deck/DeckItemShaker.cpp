#include "lobby/deck/DeckItemShaker.h"

#include "core/Clock.h"
#include "core/Vector.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Turns the items upright again when the routine is stopped.
struct ShakenItems {
    std::vector<Widget> Items;

    ~ShakenItems() {
        for (const Widget& item : Items) item.SetRotation(0);
    }
};

}  // namespace

Routine DeckItemShaker::StartShaking(std::vector<Widget> items, float largestAngle) {
    constexpr float stepSeconds = 0.05f;
    constexpr float angleFactors[] = {-1, 0, 1, 0};  // of `largestAngle`, at the beginning of each step
    constexpr size_t stepCount = std::size(angleFactors);
    const ShakenItems shaken{std::move(items)};
    for (size_t step = 0;; ++step) {
        for (float elapsed = 0; elapsed < stepSeconds; elapsed += float(Time().Delta())) {
            for (size_t i = 0; i < shaken.Items.size(); ++i) {
                const float startFactor = angleFactors[(i + step) % stepCount];
                const float endFactor = angleFactors[(i + step + 1) % stepCount];
                const float factor = Lerp(startFactor, endFactor, elapsed / stepSeconds);
                shaken.Items[i].SetRotation(largestAngle * factor);
            }
            co_await NextFrame();
        }
    }
}

}  // namespace Orvanta
