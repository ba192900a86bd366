#include "race/PlayAlone.h"

#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "core/Peer.h"
#include "hosted/AdmobManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "race/Races.h"

namespace Orvanta {

static NetworkRoomInfo RoomFor(MatchType match, const Commons::MapEntry& map) {
    return {.Region = OVServiceEndpointFactory::CurrentStageInfo().NetRegion,
        .MapDocId = map.docid(),
        .MapCreatorId = map.creatorid(),
        .MapCreatorTag = map.creatortag(),
        .MapName = map.mapname(),
        .MatchType = match,
        .MatchTimeLimit = map.timelimit(),
        .Mode = GetModeType(map.mapmode()),
        .PreferCdn = true};
}

static Task<> Enter(MatchType match, std::string docId) {
    const CommonLoadingUI::Shown waiting;
    const Task<> ad = AdmobManager::ShowGameStartAd(match);
    co_await ad;
    const auto entry = FrontendServiceClient::Instance().PostSingleModeEnter(match, docId);
    co_await entry;
}

static const PerPeer<Commons::MapEntry> latestMap;

const Commons::MapEntry& LatestMap() {
    return *latestMap;
}

Task<> PlayAlone(MatchType match, Commons::MapEntry map, Task<> start) {
    const Task<> entry = Enter(match, map.docid());
    co_await entry;
    *latestMap = map;
    const Task<> run = PlayRace({.Room = RoomFor(match, map), .Start = start});
    co_await run;
}

Task<> PlayWithBots(Commons::MapEntry map) {
    return PlayRace({.Room = RoomFor(MatchType::HostJoin, map)});
}

}  // namespace Orvanta
