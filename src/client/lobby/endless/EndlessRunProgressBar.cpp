#include "lobby/endless/EndlessRunProgressBar.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunProgressBar)

std::vector<EndlessRunMapSlot> EndlessRunProgressBar::SlotsFor(
    const std::vector<ChallengeRecord>& run, size_t count) {
    using enum EndlessRunMapSlot;
    std::vector<EndlessRunMapSlot> slots(count, Hidden);
    // Fills the slots from the last one to the first. `mapsAgo` is 0 for the current map and 1 for the map
    // before it.
    for (size_t mapsAgo = 0; mapsAgo < count; ++mapsAgo) {
        EndlessRunMapSlot& slot = slots[count - 1 - mapsAgo];
        const bool isBeforeFirstMap = mapsAgo == run.size();
        if (isBeforeFirstMap) {
            slot = Portal;
            break;
        }
        const ChallengeRecord& record = run[run.size() - 1 - mapsAgo];
        if (mapsAgo == 0)
            slot = InProgress;
        else
            slot = record.Skipped ? Skipped : Cleared;
    }
    return slots;
}

void EndlessRunProgressBar::ShowEndlessRunProgress(const ChallengeData& run) const {
    const std::vector<EndlessRunMapSlot> slots = SlotsFor(run.Records, _mapSlots.size());
    for (size_t i = 0; i < slots.size(); ++i) _mapSlots[i].SetSetting("shows", int(slots[i]));
    const size_t visibleMapCount = std::min(run.Records.size(), _pictures.size());
    for (size_t mapsAgo = 0; mapsAgo < visibleMapCount; ++mapsAgo) {
        const ChallengeRecord& record = run.Records[run.Records.size() - 1 - mapsAgo];
        const Ref<MapThumbnailUI>& picture = _pictures[_pictures.size() - 1 - mapsAgo];
        if (record.Map) picture->Show(*record.Map);
    }
}

}  // namespace Orvanta
