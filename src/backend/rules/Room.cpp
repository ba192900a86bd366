#include "rules/Room.h"

#include "data/room/RoomPerformance.h"
#include "rules/Collection.h"

namespace Orvanta::Backend {

double SponsorshipProgress(const commons::Room& room, Moment now) {
    // The field `sponsorshipprogress` has the progress at the time `performingsince`, when the performance
    // last changed. The progress since then is added to it.
    const double seconds = double((now - MomentOf(room.performingsince())).count());
    return room.sponsorshipprogress() + RoomPerformance::Progress(room.performance(), seconds);
}

void SetPerformance(commons::Room& room, float performance, Moment now) {
    const bool hasSponsorship = room.sponsorshipid() != NoSponsorship;
    room.set_sponsorshipprogress(hasSponsorship ? SponsorshipProgress(room, now) : 0);
    *room.mutable_performingsince() = TimestampOf(now);
    room.set_performance(performance);
}

void UpdatePerformance(commons::UserState& state, Moment now) {
    if (state.room().heroids().empty()) return;
    std::vector<RoomRunner> runners;
    for (const int id : state.room().heroids())
        if (const commons::HeroEntry* runner = FindRunner(state, std::to_string(id)))
            runners.push_back({id, runner->level()});
    const float performance = RoomPerformance::Total(runners);
    if (performance != state.room().performance()) SetPerformance(*state.mutable_room(), performance, now);
}

}  // namespace Orvanta::Backend
