/*
 * Answers questions about the player's room from the shared user data, and sends changes of the
 * room to the backend. The queries keep no copy but read the room anew on each call. A change
 * starts a coroutine and returns at once, so the room may still have its old state right
 * afterwards. PopupOnErrorAsync receives the coroutine together with the text for a failure.
 */
#include "lobby/room/PlayersRoom.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Room.h"
#include "core/Clock.h"
#include "data/localization/LocalizationManager.h"
#include "data/room/SponsorshipData.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Sounds.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta::PlayersRoom {

namespace {

// Calls the backend, and shows the loading screen until the response has arrived.
template <class Request, class Response>
Task<> Send(UnaryCall<Request, Response> method, Request request) {
    // Lives in the coroutine, so it lasts across the co_await and ends on success and on failure
    // alike.
    const CommonLoadingUI::Shown waiting;
    const auto call = FrontendServiceClient::Instance().Call(method, std::move(request));
    co_await call;
}

Task<> UpgradeRoom() {
    const Task<> upgraded = Send(Calls::Room::UpgradeRoom, {});
    // If the call throws, the sound is skipped.
    co_await upgraded;
    Sounds->Play(SoundName::Upgrade, SameClipPlayType::StopAndPlay);
}

Task<> ClaimSponsorship() {
    // The counters don't show the gains until the popup is closed. PlayAcquireEffect then adds them.
    CurrencyChangeBroadcaster::HoldBackGains();
    const auto releaseGains = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    try {
        const CommonLoadingUI::Shown waiting;
        const auto call = FrontendServiceClient::Instance().Call(Calls::Room::EndSponsorship);
        const Frontend::EndSponsorshipResponse response = co_await call;
        // On success, the gains stay held back until the popup runs releaseGains.
        CommonRewardPopupUI::Open(ReadRewards(response.rewardclaims()), releaseGains);
    } catch (...) {
        // Without a popup, nothing else would release the gains. The exception is passed on so
        // that the player still gets the error message.
        releaseGains();
        throw;
    }
}

}  // namespace

const MyRoom& Current() {
    return UserDataManager::Instance().UserData.Room;
}

int CountUnlockedPlaces() {
    return DataManager::GetRoom(Current().Level).RunnerSlotCount;
}

// Keeps the order of the ids but leaves no gaps, so an index in the result isn't always the index
// of a place: if the second of three ids has no hero data, the third runner gets index 1.
std::vector<RoomRunner> FindRunners(const std::vector<int>& heroIds) {
    std::vector<RoomRunner> runners;
    for (const int heroId : heroIds)
        if (const UserData::HeroData* hero = UserDataManager::Instance().UserData.GetHeroData(heroId))
            runners.push_back({.HeroId = heroId, .Level = hero->Level});
    return runners;
}

std::vector<RoomRunner> Residents() {
    return FindRunners(Current().HeroIds);
}

double SponsorshipProgress() {
    const MyRoom& room = Current();
    // room.SponsorshipProgress is the progress at the time room.PerformingSince. Since then, the runners have
    // made further progress.
    const double secondsSince = Time().UtcNow().SecondsSince(room.PerformingSince);
    // Nothing is written back, so the stored progress and its start time must stay a pair. With 40
    // stored and 5 gained since then, this returns 45.
    return room.SponsorshipProgress + RoomPerformance::Progress(room.Performance, secondsSince);
}

bool IsSponsorshipComplete() {
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(Current().SponsorshipId);
    // Without a row for the sponsorship id there is no target, so the result is false. Reaching
    // the target exactly is enough.
    return sponsorship && SponsorshipProgress() >= sponsorship->TargetPerformance;
}

void PlaceRunners(const std::vector<int>& heroIds) {
    Frontend::PlaceRoomRunnersRequest request;
    request.mutable_heroids()->Assign(heroIds.begin(), heroIds.end());
    Utils::PopupOnErrorAsync(
        Send(Calls::Room::PlaceRoomRunners, request), LocalizationManager::Get("room_runners_failed"));
}

void Upgrade() {
    Utils::PopupOnErrorAsync(UpgradeRoom(), LocalizationManager::Get("room_upgrade_failed"));
}

void AcceptSponsorship(int sponsorshipId) {
    Frontend::AcceptSponsorshipRequest request;
    request.set_sponsorshipid(sponsorshipId);
    Utils::PopupOnErrorAsync(
        Send(Calls::Room::AcceptSponsorship, request), LocalizationManager::Get("room_sponsorship_failed"));
}

void EndSponsorship() {
    Utils::PopupOnErrorAsync(ClaimSponsorship(), LocalizationManager::Get("room_sponsorship_failed"));
}

}  // namespace Orvanta::PlayersRoom
