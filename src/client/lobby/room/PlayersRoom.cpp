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

template <class Request, class Response>
Task<> Ask(UnaryCall<Request, Response> call, Request request) {
    const CommonLoadingUI::Shown waiting;
    const auto asked = FrontendServiceClient::Instance().Call(call, std::move(request));
    co_await asked;
}

Task<> MoveIntoTheNext() {
    const Task<> upgraded = Ask(Calls::Room::UpgradeRoom, {});
    co_await upgraded;
    Sounds->Play(SoundName::Upgrade, SameClipPlayType::StopAndPlay);
}

Task<> ClaimSponsorship() {
    CurrencyChangeBroadcaster::HoldBack();
    const auto count = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    try {
        const CommonLoadingUI::Shown waiting;
        const auto asked = FrontendServiceClient::Instance().Call(Calls::Room::EndSponsorship);
        const Frontend::EndSponsorshipResponse answer = co_await asked;
        CommonRewardPopupUI::Open(ReadRewards(answer.rewardclaims()), count);
    } catch (...) {
        count();
        throw;
    }
}

}  // namespace

const MyRoom& Now() {
    return UserDataManager::Instance().UserData.Room;
}

int CountPlaces() {
    return DataManager::GetRoom(Now().Level).RunnerSlotCount;
}

std::vector<RoomRunner> RunnersOf(const std::vector<int>& heroIds) {
    std::vector<RoomRunner> runners;
    for (const int id : heroIds)
        if (const UserData::HeroData* own = UserDataManager::Instance().UserData.GetHeroData(id))
            runners.push_back({id, own->Level});
    return runners;
}

std::vector<RoomRunner> WhoLivesThere() {
    return RunnersOf(Now().HeroIds);
}

double SponsorshipProgress() {
    const double seconds = Time().UtcNow().SecondsSince(Now().PerformingSince);
    return Now().SponsorshipProgress + RoomPerformance::Progress(Now().Performance, seconds);
}

bool IsSponsorshipComplete() {
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(Now().SponsorshipId);
    return sponsorship && SponsorshipProgress() >= sponsorship->TargetPerformance;
}

void Place(const std::vector<int>& heroIds) {
    Frontend::PlaceRoomRunnersRequest request;
    request.mutable_heroids()->Assign(heroIds.begin(), heroIds.end());
    Utils::PopupOnErrorAsync(
        Ask(Calls::Room::PlaceRoomRunners, request), LocalizationManager::Get("room_runners_failed"));
}

void Upgrade() {
    Utils::PopupOnErrorAsync(MoveIntoTheNext(), LocalizationManager::Get("room_upgrade_failed"));
}

void Accept(int sponsorshipId) {
    Frontend::AcceptSponsorshipRequest request;
    request.set_sponsorshipid(sponsorshipId);
    Utils::PopupOnErrorAsync(
        Ask(Calls::Room::AcceptSponsorship, request), LocalizationManager::Get("room_sponsorship_failed"));
}

void EndSponsorship() {
    Utils::PopupOnErrorAsync(ClaimSponsorship(), LocalizationManager::Get("room_sponsorship_failed"));
}

}  // namespace Orvanta::PlayersRoom
