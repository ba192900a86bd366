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

static bool HasTag(const MapSlotData& map, const MapFilter& tag) {
    if (tag.Property == "difficulty") return tag.Value == EnumName(map.Difficulty());
    return tag.Property == "favorites" ? map.Favorites() : map.IsOfficial();
}

void MapDetailPopupUI::Open(const MapSlotData& map) {
    if (MapDetailPopupUI* popup = UIManager::Instance().OpenUI<MapDetailPopupUI>()) popup->ApplyData(map);
}

void MapDetailPopupUI::OnCreated() {
    MapPopupUI::OnCreated();
    for (const Button& tag : _btnTags)
        tag.Clicked().Add([tag] {
            UIManager::Instance().CloseUI<MapDetailPopupUI>();
            LyrithWorldUI::OpenMaps(FilterOf(tag));
        });
    _btnFavorites.Clicked().Add([this] { MapActions::ChangeFavorite(_map, _btnFavorites); });
    _btnOfficial.Clicked().Add([this] {
        // Otherwise this popup would cover the search for a game server.
        UIManager::Instance().CloseUI(*this);
        MapActions::PlayOfficially(_map);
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
    const ModeType mode = map.MapMode();
    _txtMapMode.Set(Localized(mode));
    _txtMapModeDesc.Set(LocalizationManager::Get(GetModeIconPath(mode) + "_desc"));
    _imgMapModeIcon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    const DateTime published = TimeOf(map.Entry.publishdata().publisheddate());
    _txtPublishedDate.Set(TimeUtils::DateToString(published.ToLocal(), "%Y-%m-%d"));
    _txtPublishedDate.SetActive(map.IsPublished());
    ShowRecords();
    ShowFavorites();

    // _btnPlay usually starts a race against bots. If it is hidden or starts a run against the clock, there
    // is a separate button for such a race.
    const bool canPlay = _btnPlay.ActiveSelf(), isForTheClock = mode == ModeType::TimeAttack;
    const bool hasRecords = isForTheClock && map.Entry.has_publishdata();
    if (hasRecords) RequestRecords();
    _btnOfficial.SetActive(canPlay && hasRecords);
    _btnSingleWithBot.SetActive(!map.IsUnsaved() && (!canPlay || isForTheClock));
    _btnFavorites.SetActive(!map.IsUnsaved());
}

void MapDetailPopupUI::ShowRecords() {
    const Commons::MapEntry& map = _map.Entry;
    const bool isForTheClock = _map.MapMode() == ModeType::TimeAttack;
    _txtLikesCount.Set(Format("{0:N0}", map.likes()));
    _txtChallengesCount.SetActive(isForTheClock);
    _txtFinishesCount.SetActive(isForTheClock);
    _txtChallengesCount.Set(_map.ChallengesCountText());
    _txtFinishesCount.Set(_map.FinishesCountText());

    _layerRecordPannel.SetActive(isForTheClock);
    _txtMapModeDesc.SetActive(!isForTheClock);
    _bestRecordIndicator->ShowRecord(_map.BestRun());
    _myRecordIndicator->ShowRecord(map.myentry());
    _txtClearRate.Set(Format("{0:P2}", _map.ClearRate()));
    _btnLeaderboard.SetInteractable(isForTheClock && map.has_publishdata());
}

void MapDetailPopupUI::ShowFavorites() const {
    _btnFavorites.SetSetting("on", _map.Favorites());
    for (const Button& tag : _btnTags) tag.SetActive(HasTag(_map, FilterOf(tag)));
}

}  // namespace Orvanta
