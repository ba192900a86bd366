#include "lobby/endless/EndlessRunProgressBar.h"

#include <ranges>

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunProgressBar)

std::vector<EndlessRunMapSlot> EndlessRunProgressBar::SlotsFor(
    const std::vector<ChallengeRecord>& run, size_t count) {
    using enum EndlessRunMapSlot;
    // The bar shows the last `count` entries of this list. The list begins with `count` hidden entries, so
    // that it is long enough even for a short run.
    std::vector<EndlessRunMapSlot> wholeRun(count, Hidden);
    wholeRun.push_back(StartPortal);
    for (const ChallengeRecord& map : run) wholeRun.push_back(map.Skipped ? Skipped : Cleared);
    const bool hasCurrentMap = !run.empty();  // the last record is that of the map to play next
    if (hasCurrentMap) wholeRun.back() = InProgress;
    const auto firstVisibleSlot = wholeRun.end() - std::ptrdiff_t(count);
    return std::vector(firstVisibleSlot, wholeRun.end());
}

void EndlessRunProgressBar::ShowEndlessRunProgress(const ChallengeData& run) const {
    const std::vector<EndlessRunMapSlot> slots = SlotsFor(run.Records, _mapSlots.size());
    for (size_t i = 0; i < slots.size(); ++i) _mapSlots[i].SetSetting("shows", int(slots[i]));
    // The last picture shows the current map, the picture before it shows the previous map, and so on.
    auto picture = _pictures.rbegin();
    for (const ChallengeRecord& record : std::views::reverse(run.Records)) {
        if (picture == _pictures.rend()) break;
        if (record.Map) (*picture)->Show(*record.Map);
        ++picture;
    }
}

}  // namespace Orvanta
