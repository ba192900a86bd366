#include "lobby/endless/EndlessRunProgressBar.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunProgressBar)

std::vector<EndlessRunMapSlot> EndlessRunProgressBar::SlotsFor(
    const std::vector<ChallengeRecord>& run, size_t count) {
    using enum EndlessRunMapSlot;
    // First lists the whole run. The hidden slots before its start fill the bar if the run is short.
    std::vector<EndlessRunMapSlot> slots(count, Hidden);
    slots.push_back(StartPortal);
    for (const ChallengeRecord& map : run) slots.push_back(map.Skipped ? Skipped : Cleared);
    const bool hasCurrentMap = !run.empty();
    if (hasCurrentMap) slots.back() = InProgress;
    const auto firstVisibleSlot = slots.end() - std::ptrdiff_t(count);
    return std::vector(firstVisibleSlot, slots.end());
}

void EndlessRunProgressBar::ShowEndlessRunProgress(const ChallengeData& run) const {
    const std::vector<EndlessRunMapSlot> slots = SlotsFor(run.Records, _mapSlots.size());
    for (size_t i = 0; i < slots.size(); ++i) _mapSlots[i].SetSetting("shows", int(slots[i]));
    // The last picture shows the current map, for which `mapsAgo` is 0.
    const size_t visibleMapCount = std::min(run.Records.size(), _pictures.size());
    for (size_t mapsAgo = 0; mapsAgo < visibleMapCount; ++mapsAgo) {
        const ChallengeRecord& record = run.Records[run.Records.size() - 1 - mapsAgo];
        const Ref<MapThumbnailUI>& picture = _pictures[_pictures.size() - 1 - mapsAgo];
        if (record.Map) picture->Show(*record.Map);
    }
}

}  // namespace Orvanta
