/*
 * Starts runs, offers a map to a party and changes favourites. Most functions log an event or
 * build a coroutine, then pass the coroutine to PopupOnErrorAsync with the message for a failure,
 * so callers get no result. PlayOnGameServer differs: it hands the map to MatchMakingUI. The
 * functions that start a run don't consult CanPlayAlone, so that check is up to the caller.
 */
#include "lobby/world/MapActions.h"

#include "account/FrontendServiceClient.h"
#include "core/AtScopeExit.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "interfaces/PopupOnError.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/matchmaking/MatchMakingUI.h"
#include "lobby/world/LyrithWorldUI.h"
#include "online/GroupSessionManager.h"
#include "race/PlayAlone.h"
#include "tasks/Waits.h"

namespace Orvanta {

void MapActions::Play(const MapSlotData& map) {
    // Returns before the event below, because PlaySingleWithBot logs its own.
    if (map.MapMode() != ModeType::TimeAttack) return PlaySingleWithBot(map);
    Analytics::LogEvent("ov_play_single_timeattack", {{"map_name", map.Entry.mapname()}});
    Utils::PopupOnErrorAsync(PlayAlone(MatchType::TimeAttack, map.Entry),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK));
}

static Task<> EnterPuzzle(Commons::MapEntry puzzle) {
    const Task<bool> lifeCheck = LifePurchaseUI::CheckLifeOrOfferPurchase(MatchType::DailyPuzzle);
    const bool hasLife = co_await lifeCheck;
    // A missing life isn't an error: the coroutine ends normally, without a popup, an event or a
    // run.
    if (!hasLife) co_return;
    Analytics::LogEvent("ov_play_daily_puzzle", {{"map_name", puzzle.mapname()}});
    const Task<> run = PlayAlone(MatchType::DailyPuzzle, puzzle);
    co_await run;
}

void MapActions::PlayDailyPuzzle(const MapSlotData& puzzle) {
    Utils::PopupOnErrorAsync(
        EnterPuzzle(puzzle.Entry), LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK));
}

void MapActions::PlayOnGameServer(const MapSlotData& map) {
    Analytics::LogEvent("ov_play_matched_timeattack", {{"map_name", map.Entry.mapname()}});
    MatchMakingUI::OpenTimeAttack(map.Entry);
}

void MapActions::PlaySingleWithBot(const MapSlotData& map) {
    Analytics::LogEvent("ov_play_single_battlerun", {{"map_name", map.Entry.mapname()}});
    Utils::PopupOnErrorAsync(
        PlayWithBots(map.Entry), LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH));
}

void MapActions::PlayRandomMap() {
    Analytics::LogEvent("ov_play_random_timeattack");
    // The qualifier is needed. Without it, the name would find this function itself, which returns
    // nothing to await.
    Utils::PopupOnErrorAsync(
        Orvanta::PlayRandomMap(), LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK));
}

bool MapActions::CanPlayAlone() {
    return DataManager::IsOpen(OutGameContents::Challenge) && !GroupSessionManager::IsEnteredGroup();
}

// Creates a party if there is none, and tells its members that the map is selected for the next race.
static Task<> OfferToParty(Commons::MapEntry map) {
    UIManager::Instance().CloseAllUI();
    GroupSessionManager& party = GroupSessionManager::Instance();
    const Task<> created = party.CreateGroup();
    co_await created;
    Frontend::GroupStreamObject mapChange;
    // Creator "42" and map "Loop" give "42-Loop", the same form as the docid that MapListProvider
    // builds for official maps.
    mapChange.set_mapid(Format("{0}-{1}", map.creatorid(), map.mapname()));
    // Sent only after CreateGroup has finished, since the message goes to the members of that
    // party.
    const Task<> sent = party.SendGroupRequest(Frontend::GROUP_NOTIFICATION_MAP_CHANGE, mapChange);
    co_await sent;
}

void MapActions::Host(const MapSlotData& map) {
    Utils::PopupOnErrorAsync(
        OfferToParty(map.Entry), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INIT_LOBBY));
}

static Task<> ToggleFavorite(MapSlotData map, Button button) {
    // Disables the button until the response has arrived.
    button.SetInteractable(false);
    // Runs on every way out of the coroutine, so a failed call enables the button again too.
    const AtScopeExit enableButton([button] { button.SetInteractable(true); });
    Frontend::UserMapActionRequest request;
    request.set_creatorid(map.Entry.creatorid());
    request.set_mapname(map.Entry.mapname());
    // Read from the copy made at the click, so the call reverses the state that the map had then.
    const bool isFavorite = map.Favorites();
    const auto& method = isFavorite ? Calls::Map::UnfavoriteMap : Calls::Map::FavoriteMap;
    const auto call = FrontendServiceClient::Instance().Call(method, request);
    co_await call;
    // Refreshes the list of maps, because the player may have filtered it by favourites.
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
}

void MapActions::ChangeFavorite(const MapSlotData& map, const Button& button) {
    Utils::PopupOnErrorAsync(ToggleFavorite(map, button),
        LocalizationManager::Get(LocalizationKey::LYRITHWORLD_UI_ERR_MSG_FAILED_FAVORITES));
}

}  // namespace Orvanta
