#pragma once

#include "account/UserData.h"
#include "lobby/world/cards/MapThumbnailUI.h"

namespace Orvanta {

// What a slot in the progress bar of an endless run shows: the start of the run, or one of its maps.
enum class EndlessRunMapSlot { Hidden, StartPortal, Cleared, Skipped, InProgress };

// Shows the most recent maps of an endless run. The current map comes last.
class EndlessRunProgressBar final : public View {
public:
    void ShowEndlessRunProgress(const ChallengeData& run) const;

    // Returns what each slot of a bar with `count` slots shows. The last slot shows the current map, or the
    // start if there is no map yet. Slots before the start are hidden.
    static std::vector<EndlessRunMapSlot> SlotsFor(const std::vector<ChallengeRecord>& run, size_t count);

private:
    std::vector<Widget> _mapSlots;
    std::vector<Ref<MapThumbnailUI>> _pictures;  // one in each map slot
    BIND(_mapSlots, _pictures)
};

}  // namespace Orvanta
