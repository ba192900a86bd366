/*
 * Handles the calls that change a player's room: which runners are in it, its level, and its
 * single sponsorship. Each handler gets the room from RoomOf and edits it in place, inside the
 * account's state. The placed runners determine the room's performance, which counts towards the
 * target of a sponsorship and later decides which reward tiers are paid. A room must end its
 * sponsorship, which requires reaching the target, before it can accept another.
 */
#include "calls/Room.h"

#include <algorithm>

#include "data/room/RoomPerformance.h"
#include "data/room/SponsorshipData.h"
#include "rules/Collection.h"
#include "rules/Payment.h"
#include "rules/Rewards.h"
#include "rules/Room.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// A level that was never set reads as 0 in protobuf, so 0 marks a new room, which starts at level
// 1. The handlers get the room through this function because they look up table rows by its level.
Commons::Room& RoomOf(Account& account) {
    Commons::Room& room = *account.State.mutable_room();
    const bool isNew = room.level() == 0;
    if (isNew) room.set_level(1);
    return room;
}

void PlaceRoomRunners(
    Account& account, const Frontend::PlaceRoomRunnersRequest& request, Frontend::PlaceRoomRunnersResponse&) {
    Commons::Room& room = RoomOf(account);
    const auto throwRefusal = [] {
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
            "the room has fewer places, or the player doesn't have these different runners");
    };
    // Empty places count here too: the list 7, 0, 0 needs a room with three places.
    if (request.heroids_size() > DataManager::GetRoom(room.level()).RunnerSlotCount) throwRefusal();
    constexpr int emptyPlace = 0;
    std::vector<RoomRunner> runners;
    for (const int heroId : request.heroids()) {
        if (heroId == emptyPlace) continue;
        const Commons::HeroEntry* runner = FindUnlockedRunner(account.State, std::to_string(heroId));
        const bool isPlacedAlready = std::ranges::count(runners, heroId, &RoomRunner::HeroId) > 0;
        // In the list 7, 0, 7, the second 7 is refused, whereas 0 may repeat because it is skipped
        // above. throwRefusal never returns, so `runner` can't be null after this line.
        if (!runner || isPlacedAlready) throwRefusal();
        runners.push_back({heroId, runner->level()});
    }
    SetPerformance(room, RoomPerformance::Total(runners), account.Now);
    *room.mutable_heroids() = request.heroids();
}
const CallHandler placeRoomRunners(Calls::Room::PlaceRoomRunners, PlaceRoomRunners);

void UpgradeRoom(Account& account, const Frontend::UpgradeRoomRequest&, Frontend::UpgradeRoomResponse&) {
    Commons::Room& room = RoomOf(account);
    const RoomUpgradeData* next = DataManager::RoomUpgradeData.Find(room.level() + 1);
    if (!next) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the room already has the highest level");
    // The cost is in the row of the level to be reached: a room at level 1 pays the cost in the
    // row of level 2.
    Pay(account.State, CurrencyType::Gold, next->UpgradeCost);
    room.set_level(next->Level);
}
const CallHandler upgradeRoom(Calls::Room::UpgradeRoom, UpgradeRoom);

void AcceptSponsorship(Account& account, const Frontend::AcceptSponsorshipRequest& request,
    Frontend::AcceptSponsorshipResponse&) {
    Commons::Room& room = RoomOf(account);
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(request.sponsorshipid());
    const bool hasSponsorship = room.sponsorshipid() != NoSponsorship;
    if (!sponsorship || !sponsorship->IsActive() || hasSponsorship)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
            "this sponsorship is not available, or the room already has one");
    room.set_sponsorshipid(sponsorship->ID);
    room.set_sponsorshipprogress(0);
    // From now on, the performance of the room's runners counts for this sponsorship.
    *room.mutable_performingsince() = TimestampOf(account.Now);
}
const CallHandler acceptSponsorship(Calls::Room::AcceptSponsorship, AcceptSponsorship);

void EndSponsorship(
    Account& account, const Frontend::EndSponsorshipRequest&, Frontend::EndSponsorshipResponse& response) {
    Commons::Room& room = RoomOf(account);
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(room.sponsorshipid());
    if (!sponsorship || SponsorshipProgress(room, account.Now) < sponsorship->TargetPerformance)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "no sponsorship of this room is complete");
    room.set_sponsorshipid(NoSponsorship);
    room.set_sponsorshipprogress(0);
    for (const int tierId : sponsorship->SponsorshipRewardIds) {
        const SponsorshipRewardData& tier = DataManager::SponsorshipRewardData[tierId];
        // Every tier that the room has reached pays, not just the highest. With a performance of
        // 250 and tiers at 100, 200 and 300, the first two pay. This compares the room's
        // performance, not the progress checked above.
        if (room.performance() < float(tier.TargetPerformance)) continue;
        for (const int rewardId : tier.RewardIds)
            Grant(account.State, std::to_string(rewardId), *response.mutable_rewardclaims());
    }
}
const CallHandler endSponsorship(Calls::Room::EndSponsorship, EndSponsorship);

}  // namespace
}  // namespace Orvanta::Backend
