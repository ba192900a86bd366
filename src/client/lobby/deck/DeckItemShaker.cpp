#include "lobby/deck/DeckItemShaker.h"

#include "core/AtScopeExit.h"
#include "core/Clock.h"
#include "core/Vector.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Returns how far an item is turned, as a fraction of the largest angle. The item swings to one side, back,
// to the other side and back, each in one step. `stepProgress` goes from 0 to 1 in each step.
float SwingAt(size_t step, float stepProgress) {
    constexpr float swings[] = {-1, 0, 1, 0};  // at the beginning of each step
    constexpr size_t stepCount = std::size(swings);
    return Lerp(swings[step % stepCount], swings[(step + 1) % stepCount], stepProgress);
}

}  // namespace

Routine DeckItemShaker::StartShaking(std::vector<Widget> items, float largestAngle) {
    constexpr float stepSeconds = 0.05f;
    const AtScopeExit turnItemsUpright([&items] {
        for (const Widget& item : items) item.SetRotation(0);
    });
    for (size_t step = 0;; ++step) {
        for (float elapsed = 0; elapsed < stepSeconds; elapsed += float(Time().Delta())) {
            for (size_t i = 0; i < items.size(); ++i) {
                const size_t itemStep = step + i;  // each item is one step ahead of the previous one
                items[i].SetRotation(largestAngle * SwingAt(itemStep, elapsed / stepSeconds));
            }
            co_await NextFrame();
        }
    }
}

}  // namespace Orvanta
