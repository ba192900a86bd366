#include "lobby/world/MapDetailPopupUI.h"

#include "account/UserState.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapActions.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapDetailPopupUI)

// Returns whether the map matches the filter of a button in _btnTags. There are buttons for the difficulties,
// for "favorites" and for "official".
static bool Matches(const MapSlotData& map, const MapFilter& filter) {
    if (filter.Property == "difficulty") return filter.Value == EnumName(map.Difficulty());
    if (filter.Property == "favorites") return map.Favorites();
    return map.IsOfficial();
}

void MapDetailPopupUI::Open(const MapSlotData& map) {
    if (MapDetailPopupUI* popup = UIManager::Instance().OpenUI<MapDetailPopupUI>()) popup->ApplyData(map);
}

void MapDetailPopupUI::OnCreated() {
    MapPopupUI::OnCreated();
    for (const Button& tagButton : _btnTags)
        tagButton.Clicked().Add([tagButton] {
            UIManager::Instance().CloseUI<MapDetailPopupUI>();
            LyrithWorldUI::OpenMaps(FilterOf(tagButton));
        });
    _btnFavorites.Clicked().Add([this] { MapActions::ChangeFavorite(_map, _btnFavorites); });
    _btnPlayOnGameServer.Clicked().Add([this] {
        // Hides this popup first, because it would cover the screen that searches for a game server.
        UIManager::Instance().CloseUI(*this);
        MapActions::PlayOnGameServer(_map);
    });
    _btnSingleWithBot.Clicked().Add([this] { MapActions::PlaySingleWithBot(_map); });
}

void MapDetailPopupUI::OnEnabled() {
    MapPopupUI::OnEnabled();
    Listener<UserDataSyncEvent>::StartListening();
}

void MapDetailPopupUI::OnDisabled() {
    MapPopupUI::OnDisabled();
    Listener<UserDataSyncEvent>::StopListening();
}

void MapDetailPopupUI::ApplyData(const MapSlotData& map) {
    MapPopupUI::ApplyData(map);
    ShowMode();
    ShowPublishedDate();
    ShowRecords();
    ShowFavorites();
    if (CanHaveRecords()) RequestRecords();
    UpdateButtons();
}

void MapDetailPopupUI::ShowMode() const {
    const std::string iconPath = GetModeIconPath(_map.MapMode());
    _txtMapMode.Set(Localized(_map.MapMode()));
    _txtMapModeDesc.Set(LocalizationManager::Get(iconPath + "_desc"));
    _imgMapModeIcon.Set(AtlasManager::GetSprite(iconPath));
}

void MapDetailPopupUI::ShowPublishedDate() const {
    const DateTime published = TimeOf(_map.Entry.publishdata().publisheddate());
    _txtPublishedDate.Set(TimeUtils::DateToString(published.ToLocal(), "%Y-%m-%d"));
    _txtPublishedDate.SetActive(_map.IsPublished());
}

void MapDetailPopupUI::UpdateButtons() const {
    const bool canPlay = _btnPlay.ActiveSelf();
    const bool isSaved = !_map.IsUnsaved();
    _btnPlayOnGameServer.SetActive(canPlay && CanHaveRecords());
    // _btnPlay starts a time attack or, on other maps, a race against bots. In the second case,
    // _btnSingleWithBot would do the same, so it is hidden.
    const bool playStartsRaceWithBots = canPlay && !IsTimeAttack();
    _btnSingleWithBot.SetActive(isSaved && !playStartsRaceWithBots);
    _btnFavorites.SetActive(isSaved);
}

void MapDetailPopupUI::ShowCounts() const {
    _txtLikesCount.Set(Format("{0:N0}", _map.Entry.likes()));
    _txtChallengesCount.SetActive(IsTimeAttack());
    _txtFinishesCount.SetActive(IsTimeAttack());
    _txtChallengesCount.Set(_map.ChallengesCountText());
    _txtFinishesCount.Set(_map.FinishesCountText());
}

void MapDetailPopupUI::ShowRecords() {
    ShowCounts();
    // The records of a time attack are shown in place of the mode's description.
    _layerRecordPannel.SetActive(IsTimeAttack());
    _txtMapModeDesc.SetActive(!IsTimeAttack());
    _bestRecordIndicator->ShowRecord(_map.BestRun());
    _myRecordIndicator->ShowRecord(_map.Entry.myentry());
    _txtClearRate.Set(Format("{0:P2}", _map.ClearRate()));
    _btnLeaderboard.SetInteractable(CanHaveRecords());
}

void MapDetailPopupUI::ShowFavorites() const {
    _btnFavorites.SetSetting("on", _map.Favorites());
    for (const Button& tagButton : _btnTags) tagButton.SetActive(Matches(_map, FilterOf(tagButton)));
}

}  // namespace Orvanta
