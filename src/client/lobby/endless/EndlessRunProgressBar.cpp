#include "lobby/endless/EndlessRunProgressBar.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunProgressBar)

std::vector<EndlessRunMapSlot> EndlessRunProgressBar::SlotsFor(
    const std::vector<ChallengeRecord>& run, size_t count) {
    using enum EndlessRunMapSlot;
    std::vector<EndlessRunMapSlot> slots(count, Hidden);
    for (size_t back = 0; back < count; ++back) {
        EndlessRunMapSlot& slot = slots[count - 1 - back];
        if (back == run.size()) {
            slot = Portal;
            break;
        }
        slot = back == 0 ? InProgress : run[run.size() - 1 - back].Skipped ? Skipped : Cleared;
    }
    return slots;
}

void EndlessRunProgressBar::ShowEndlessRunProgress(const ChallengeData& run) const {
    const std::vector<EndlessRunMapSlot> slots = SlotsFor(run.Records, _mapSlots.size());
    for (size_t i = 0; i < slots.size(); ++i) _mapSlots[i].SetSetting("shows", int(slots[i]));
    for (size_t back = 0; back < std::min(run.Records.size(), _pictures.size()); ++back)
        if (const auto& map = run.Records[run.Records.size() - 1 - back].Map)
            _pictures[_pictures.size() - 1 - back]->Show(*map);
}

}  // namespace Orvanta
