#include "lobby/deck/DeckItemShaker.h"

#include "core/Clock.h"
#include "core/Vector.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

struct Shaken {
    std::vector<Widget> Items;

    ~Shaken() {
        for (const Widget& item : Items) item.SetRotation(0);
    }
};

}  // namespace

Routine DeckItemShaker::StartShaking(std::vector<Widget> items, float largestAngle) {
    constexpr float sequence[] = {-1, 0, 1, 0}, stepSeconds = 0.05f;
    constexpr size_t steps = std::size(sequence);
    const Shaken shaken{std::move(items)};
    for (size_t step = 0;; ++step)
        for (float elapsed = 0; elapsed < stepSeconds; elapsed += float(Time().Delta())) {
            for (size_t i = 0; i < shaken.Items.size(); ++i) {
                const float from = sequence[(i + step) % steps], to = sequence[(i + step + 1) % steps];
                shaken.Items[i].SetRotation(largestAngle * Lerp(from, to, elapsed / stepSeconds));
            }
            co_await NextFrame();
        }
}

}  // namespace Orvanta
