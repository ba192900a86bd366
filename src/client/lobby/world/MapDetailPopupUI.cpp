#include "lobby/world/MapDetailPopupUI.h"

#include "account/UserState.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "foundations/TimeUtils.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/world/LobbyLeaderboardUI.h"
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
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<MapDetailPopupUI>(); });
    for (const Button& tag : _btnTags)
        tag.Clicked().Add([tag] {
            UIManager::Instance().CloseUI<MapDetailPopupUI>();
            LyrithWorldUI::OpenMaps(FilterOf(tag));
        });
    _btnLeaderboard.Clicked().Add([this] { LobbyLeaderboardUI::Open(_map.Entry); });
    _btnFavorites.Clicked().Add([this] { MapActions::ChangeFavorite(_map, _btnFavorites); });
    _btnPlay.Clicked().Add([this] { MapActions::Play(_map); });
    _btnOfficial.Clicked().Add([this] { MapActions::PlayOfficially(_map); });
    _btnSingleWithBot.Clicked().Add([this] { MapActions::PlaySingleWithBot(_map); });
    _btnHost.Clicked().Add([this] { MapActions::Host(_map); });
}

void MapDetailPopupUI::ApplyData(const MapSlotData& map) {
    _map = map;
    const ModeType mode = map.MapMode();
    _txtMapName.SetName(MapTitle(map.Entry.creatorid(), map.Entry.mapname()));
    _txtCreatorTag.Set(Utils::RunnerTagToRichText(map.Entry.creatortag(), TagColor));
    _txtMapMode.Set(Localized(mode));
    _txtMapModeDesc.Set(LocalizationManager::Get(GetModeIconPath(mode) + "_desc"));
    _imgMapModeIcon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    _imgMapThumbnail->Show(map.Entry);
    ShowPublishStatus();
    ShowRecords();
    ShowFavorites();
    ContentOff();
    _myMapButtons->ApplyData(_map);
}

void MapDetailPopupUI::ShowPublishStatus() const {
    const std::optional<LevelPublishStatus> status = _map.PublishStatus();
    _txtPublishStatus.SetActive(status.has_value());
    _txtPublishedDate.SetActive(_map.IsPublished());
    if (status) {
        _txtPublishStatus.Set(LocalizationManager::Get(Lower(Format("publish_status_{0}", *status))));
        _txtPublishStatus.SetSetting("status", int(*status));
    }
    const DateTime published = TimeOf(_map.Entry.publishdata().publisheddate());
    _txtPublishedDate.Set(TimeUtils::DateToString(published.ToLocal(), "%Y-%m-%d %H:%M:%S"));
}

void MapDetailPopupUI::ShowRecords() const {
    const Commons::MapEntry& map = _map.Entry;
    const bool isForTheClock = _map.MapMode() == ModeType::TimeAttack;
    _txtLikesCount.Set(Format("{0}", map.likes()));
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

// One way to race here against bots is always there.
void MapDetailPopupUI::ContentOff() const {
    const ModeType mode = _map.MapMode();
    const bool canPlay = MapActions::CanPlay() && (mode == ModeType::Main || mode == ModeType::TimeAttack);
    _btnPlay.SetActive(canPlay);
    _btnOfficial.SetActive(canPlay && mode == ModeType::TimeAttack && _map.Entry.has_publishdata());
    _btnSingleWithBot.SetActive(!canPlay || mode == ModeType::TimeAttack);
    _btnHost.SetActive(DataManager::IsOpen(OutGameContents::HostGame));
}

}  // namespace Orvanta
