#include "race/PlayAlone.h"

#include "account/AdmobManager.h"
#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "core/GameInstance.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/FreeTry.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "race/PlayRace.h"

namespace Orvanta {

NetworkRoomInfo RoomInfoFor(MatchType match, const Commons::MapEntry& map) {
    // Players can choose their own unpublished maps for these matches. Such maps aren't on the CDN.
    const bool canBeUnpublished = match == MatchType::TimeAttack || match == MatchType::HostJoin;
    const bool isUnpublished = canBeUnpublished && !MapPublishDataExtensions::IsPublished(map.publishdata());
    const std::string& region = OVServiceEndpointFactory::CurrentStageInfo().NetRegion;
    return {.Region = region,
        .MapDocId = map.docid(),
        .MapCreatorId = map.creatorid(),
        .MapCreatorTag = map.creatortag(),
        .MapName = map.mapname(),
        .MatchType = match,
        .MatchTimeLimit = map.timelimit(),
        .Mode = match == MatchType::DailyPuzzle ? ModeType::TimeAttack : GetModeType(map.mapmode()),
        .PreferCdn = !isUnpublished};
}

// Reports to the backend that a solo run begins. Returns the map with its current records, which are in the
// backend's response.
static Task<Commons::MapEntry> StartAndGetMap(MatchType match, std::string docId) {
    const CommonLoadingUI::Shown loadingScreen;
    const Task<> ad = AdmobManager::ShowGameStartAd(match);
    co_await ad;
    const auto entry = FrontendServiceClient::Instance().PostSingleModeEnter(match, docId);
    co_return co_await entry;
}

struct SoloRun {
    NetworkRoomInfo Room;
    Commons::MapEntry Map;
};
static PerGameInstance<SoloRun> latestRun;

const Commons::MapEntry& MapOfLatestRun() {
    return latestRun->Map;
}

void SetMapOfLatestRun(const Commons::MapEntry& map) {
    latestRun->Map = map;
}

// Returns the map of the run with its current records. `receivedMap` is the result of StartAndGetMap.
static Commons::MapEntry MapWithCurrentRecords(const SoloRun& run, const Commons::MapEntry& receivedMap) {
    // The entry of a stage comes from StageEntriesCache, so it already has the current records.
    if (run.Room.MatchType == MatchType::Stage) return run.Map;
    const bool hasReceivedMap = receivedMap.docid() == run.Map.docid();  // the response can lack the map
    return hasReceivedMap ? receivedMap : run.Map;
}

static Task<> StartRun(SoloRun run) {
    const Task<Commons::MapEntry> start = StartAndGetMap(run.Room.MatchType, run.Map.docid());
    const Commons::MapEntry receivedMap = co_await start;
    run.Map = MapWithCurrentRecords(run, receivedMap);
    *latestRun = run;  // the result screen shows the map's records
    const Task<> race = PlayRace({.Room = run.Room});
    co_await race;
}

// Asks the player whether to start the run although it costs a life.
static Task<bool> WantsToPayALife() {
    const TaskSource<bool> choice;
    CommonDialogUI::Open(
        LocalizationManager::Get("restart_for_life"), [choice] { choice.Complete(true); },
        [choice] { choice.Complete(false); });
    return choice;
}

Task<> PlayAlone(MatchType match, Commons::MapEntry map) {
    const bool costsLife = UserDataManager::Instance().UserData.HasClaimed(GetFreeTryTaskId(match));
    if (costsLife) {
        const Task<bool> choice = WantsToPayALife();
        const bool willPay = co_await choice;
        if (!willPay) co_return;
    }
    const Task<> run = StartRun({RoomInfoFor(match, map), map});
    co_await run;
}

Task<> PlayAgain() {
    return StartRun(*latestRun);
}

static Task<Commons::MapEntry> GetRandomMap() {
    const CommonLoadingUI::Shown loadingScreen;
    Frontend::GetRandomMapRequest request;
    request.set_mapmode("TimeAttack");
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::GetRandomMap, request);
    const Frontend::GetRandomMapResponse response = co_await call;
    if (!response.has_map()) throw std::runtime_error("the backend has no map for a time attack");
    co_return response.map();
}

Task<> PlayRandomMap() {
    const auto randomMap = GetRandomMap();
    const Commons::MapEntry map = co_await randomMap;
    NetworkRoomInfo room = RoomInfoFor(MatchType::TimeAttack, map);
    room.IsRandomMap = true;
    const Task<> run = StartRun({room, map});
    co_await run;
}

Task<> PlayWithBots(Commons::MapEntry map) {
    using enum BotDifficultyType;
    const BotTierConfig oneBotOfEachDifficulty{.Tier = TierType::Novice,
        .MmrModifier = 1,
        .Difficulties = {Easy, Normal, Hard},
        .ButtonSkipChances = {0, 0, 0},
        .RunnerLevelMin = 1,
        .RunnerLevelMax = 1};
    return PlayRace({.Room = RoomInfoFor(MatchType::HostJoin, map), .Bots = oneBotOfEachDifficulty});
}

}  // namespace Orvanta
