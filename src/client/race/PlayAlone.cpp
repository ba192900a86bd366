#include "race/PlayAlone.h"

#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "hosted/AdmobManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "race/Races.h"

namespace Orvanta {

static NetworkRoomInfo RoomFor(MatchType match, const Commons::MapEntry& map) {
    const bool isUserMap = match == MatchType::TimeAttack || match == MatchType::HostJoin;
    const bool isPublished = map.publishdata().publisheddate().seconds() > 0;
    return {.Region = OVServiceEndpointFactory::CurrentStageInfo().NetRegion,
        .MapDocId = map.docid(),
        .MapCreatorId = map.creatorid(),
        .MapCreatorTag = map.creatortag(),
        .MapName = map.mapname(),
        .MatchType = match,
        .MatchTimeLimit = map.timelimit(),
        .Mode = match == MatchType::DailyPuzzle ? ModeType::TimeAttack : GetModeType(map.mapmode()),
        .PreferCdn = isPublished || !isUserMap};  // the mirror has no drafts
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

Task<> PlayAlone(MatchType match, Commons::MapEntry map, Task<> start, bool isRandomMap) {
    const Task<> entry = Enter(match, map.docid());
    co_await entry;
    *latestMap = map;
    NetworkRoomInfo room = RoomFor(match, map);
    room.IsRandomMap = isRandomMap;
    const Task<> run = PlayRace({.Room = room, .Start = start});
    co_await run;
}

static Task<Frontend::GetRandomMapResponse> AskForRandomMap() {
    const CommonLoadingUI::Shown waiting;
    Frontend::GetRandomMapRequest request;
    request.set_mapmode("TimeAttack");
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::GetRandomMap, request);
    co_return co_await asked;
}

Task<> PlayRandomMap() {
    const auto asked = AskForRandomMap();
    const Frontend::GetRandomMapResponse answer = co_await asked;
    if (!answer.has_map()) co_return ConsoleLog(LogLevel::Error, "Failed to get random map.");
    const Task<> run = PlayAlone(MatchType::TimeAttack, answer.map(), {}, true);
    co_await run;
}

Task<> PlayWithBots(Commons::MapEntry map) {
    using enum BotDifficultyType;
    const BotTierConfig oneOfEachKind{.Tier = TierType::Novice,
        .MmrModifier = 1,
        .Difficulties = {Easy, Normal, Hard},
        .ButtonSkipChances = {0, 0, 0},
        .RunnerLevelMin = 1,
        .RunnerLevelMax = 1};
    return PlayRace({.Room = RoomFor(MatchType::HostJoin, map), .Bots = oneOfEachKind});
}

}  // namespace Orvanta
