#include "lobby/deck/DeckItemShaker.h"

#include "core/AtScopeExit.h"
#include "core/Clock.h"
#include "core/Vector.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Returns where a swinging item is, from -1 on one side to 1 on the other. In four steps, the item swings
// from the first side to the middle, to the other side, to the middle, and back. `stepProgress` goes from 0
// to 1 in each step.
float SwingPosition(size_t step, float stepProgress) {
    constexpr float positions[] = {-1, 0, 1, 0};  // at the beginning of each step
    constexpr size_t stepCount = std::size(positions);
    return Lerp(positions[step % stepCount], positions[(step + 1) % stepCount], stepProgress);
}

}  // namespace

Routine DeckItemShaker::StartShaking(std::vector<Widget> items, float largestAngle) {
    constexpr float stepSeconds = 0.05f;
    const AtScopeExit turnItemsUpright([&items] {
        for (const Widget& item : items) item.SetRotation(0);
    });
    for (size_t step = 0;; ++step) {  // until the routine is stopped
        for (float elapsed = 0; elapsed < stepSeconds; elapsed += float(Time().Delta())) {
            for (size_t i = 0; i < items.size(); ++i) {
                const size_t itemStep = step + i;  // each item is one step ahead of the previous one
                const float stepProgress = elapsed / stepSeconds;
                items[i].SetRotation(largestAngle * SwingPosition(itemStep, stepProgress));
            }
            co_await NextFrame();
        }
    }
}

}  // namespace Orvanta
