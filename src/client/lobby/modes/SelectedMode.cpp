/*
 * Translates between modes, their cards and the maps to race on. Without a party, the choice is a
 * card index in the saved game options. In a party, it is derived from the party's map id instead,
 * so Select only sends a request, and Index changes once the party's data does. Play reads Index
 * and then starts matchmaking, a random time attack map or a race against bots.
 */
#include "lobby/modes/SelectedMode.h"

#include "account/UserDataManager.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/ThemeData.h"
#include "data/modes/GameModeSelectionData.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "interfaces/PopupOnError.h"
#include "lobby/matchmaking/MatchMakingUI.h"
#include "lobby/world/MapActions.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "race/PlayRace.h"

namespace Orvanta {

namespace {

std::string MapIdOf(const MapData& map) {
    // CardIndexOfMap compares this text with the party's map id, so both need the same format.
    return Format("{0}-{1}", map.MapCreatorId, map.MapName);
}

const MapData& RandomMapFor(ModeType mode) {
    std::vector<const MapData*> maps;
    for (const auto& [id, map] : DataManager::Maps)
        if (map.ModeType == mode) maps.push_back(&map);
    // The mode needs at least one map, because the pick is dereferenced. The pointers lead into
    // DataManager::Maps, so the returned reference outlives the local vector.
    return *LocalRandom().Pick(maps);
}

int CardIndexOf(ModeType mode) {
    for (const auto& [id, card] : DataManager::GameModeSelectionData)
        if (card.Mode == mode) return id - 1;  // ids begin with 1
    return SelectedMode::NoCard;
}

// Returns NoCard for a map that doesn't come with the game.
int CardIndexOfMap(const std::string& mapId) {
    for (const auto& [id, map] : DataManager::Maps)
        if (MapIdOf(map) == mapId) return CardIndexOf(map.ModeType);
    return SelectedMode::NoCard;
}

// Selects a random map of this mode for the party. For the main mode, no map is set, so the backend finds a
// matched race for the party.
void SelectForParty(ModeType mode) {
    Frontend::GroupStreamObject message;
    if (mode != ModeType::Main) message.set_mapid(MapIdOf(RandomMapFor(mode)));
    Utils::PopupOnErrorAsync(
        GroupSessionManager::Instance().SendGroupRequest(Frontend::GROUP_NOTIFICATION_MAP_CHANGE, message),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INIT_LOBBY));
}

void PlayAgainstBots(ModeType mode) {
    Utils::PopupOnErrorAsync(PlayRace({.Map = RandomMapFor(mode).MapName}),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH));
}

}  // namespace

const GameModeSelectionData* SelectedMode::Card(int index) {
    // Reverses the shift in CardIndexOf: index 2 finds id 3, and NoCard looks for id 0, which no
    // card has.
    return DataManager::GameModeSelectionData.Find(index + 1);
}

std::string SelectedMode::PlayersText(const GameModeSelectionData& card) {
    // The main mode keeps its card's text in a party, because the backend still finds opponents
    // for it.
    const bool isForParty = GroupSessionManager::IsEnteredGroup() && card.Mode != ModeType::Main;
    return isForParty ? LocalizationManager::Get("mode_party_players") : card.PlayerCountDesc();
}

int SelectedMode::Index() {
    // SelectForParty sends no map id for the main mode, so an empty one counts as that mode.
    if (const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo())
        return party->MapId.empty() ? CardIndexOf(ModeType::Main) : CardIndexOfMap(party->MapId);
    const int savedIndex = UserDataManager::Instance().GameOptionSaveData.SelectedGameMode;
    // A saved index without a card falls back to the first one: with five cards, a saved 7 gives
    // 0.
    return Card(savedIndex) ? savedIndex : 0;
}

void SelectedMode::Select(int index) {
    const GameModeSelectionData* card = Card(index);
    if (!card) return;
    if (GroupSessionManager::IsEnteredGroup()) {
        SelectForParty(card->Mode);
    } else {
        UserDataManager::Instance().GameOptionSaveData.SelectedGameMode = index;
        UserDataManager::Instance().SaveGameOptions();
    }
    Post(GameModeSelectionButtonEvent{});  // notifies the screens that show the selected mode
}

void SelectedMode::Play() {
    const GameModeSelectionData* card = Card(Index());
    if (!card) return;
    const ModeType mode = card->Mode;
    if (mode == ModeType::Main) {  // the only mode in which the backend finds opponents
        Analytics::LogEvent("ov_matchmake");
        UIManager::Instance().OpenUI<MatchMakingUI>();
    } else if (mode == ModeType::TimeAttack) {
        MapActions::PlayRandomMap();
    } else {
        PlayAgainstBots(mode);
    }
}

}  // namespace Orvanta
