#pragma once

#include "account/UserData.h"
#include "lobby/world/cards/MapThumbnailUI.h"

namespace Orvanta {

// What a place on the way of an endless run shows. The portal is where it began.
enum class EndlessRunMapSlot { Hidden, Portal, Cleared, Skipped, InProgress };

// The last maps of a run, the newest one last.
class EndlessRunProgressBar final : public View {
public:
    void ShowEndlessRunProgress(const ChallengeData& run) const;

    // As many places as are asked for.
    static std::vector<EndlessRunMapSlot> SlotsFor(const std::vector<ChallengeRecord>& run, size_t count);

private:
    std::vector<Widget> _mapSlots;
    std::vector<Ref<MapThumbnailUI>> _pictures;
    BIND(_mapSlots, _pictures)
};

}  // namespace Orvanta
