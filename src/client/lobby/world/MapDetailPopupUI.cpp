#include "lobby/world/MapDetailPopupUI.h"

#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/TimeUtils.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/world/LobbyLeaderboardUI.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapActions.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapDetailPopupUI)

void MapDetailPopupUI::Open(const MapSlotData& map) {
    if (MapDetailPopupUI* popup = UIManager::Instance().OpenUI<MapDetailPopupUI>()) popup->ApplyData(map);
}

void MapDetailPopupUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<MapDetailPopupUI>(); });
    _btnTag.Clicked().Add(*this, &MapDetailPopupUI::OnClickTag);
    _btnLeaderboard.Clicked().Add([this] { LobbyLeaderboardUI::Open(_map.Entry); });
    _btnFavorites.Clicked().Add([this] { MapActions::ChangeFavorite(_map); });
    _btnPlay.Clicked().Add([this] { MapActions::Play(_map); });
    _btnSingleWithBot.Clicked().Add([this] { MapActions::PlaySingleWithBot(_map); });
    _btnHost.Clicked().Add([this] { MapActions::Host(_map); });
}

void MapDetailPopupUI::ApplyData(const MapSlotData& map) {
    _map = map;
    const ModeType mode = map.MapMode();
    _txtMapName.SetName(map.Entry.mapname());
    _txtCreatorTag.Set(Utils::RunnerTagToRichText(map.Entry.creatortag(), TagColor));
    _txtMapMode.Set(Localized(mode));
    _txtMapModeDesc.Set(LocalizationManager::Get(GetModeIconPath(mode) + "_desc"));
    _imgMapModeIcon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    _txtDifficulty.Set(GetLocalized(map.Difficulty()));
    _txtDifficulty.SetSetting("difficulty", int(map.Difficulty()));
    _btnTag.SetActive(map.Difficulty() != MapDifficulty::Undecided);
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
    const DateTime published = DateTime::FromUnixSeconds(_map.Entry.publishdata().publisheddate().seconds());
    _txtPublishedDate.Set(TimeUtils::DateToString(published.ToLocal(), "%Y-%m-%d %H:%M:%S"));
}

void MapDetailPopupUI::ShowRecords() const {
    const Commons::MapEntry& map = _map.Entry;
    const bool isForTheClock = _map.MapMode() == ModeType::TimeAttack;
    const auto count = [](bool counts, uint32_t number) {
        return counts ? Format("{0}", number) : std::string();
    };
    _txtLikesCount.Set(count(_map.IsPublished(), map.likes()));
    _txtChallengesCount.Set(count(isForTheClock, map.challenges()));
    _txtFinishesCount.Set(count(isForTheClock, map.finishes()));

    _layerRecordPannel.SetActive(isForTheClock);
    _txtMapModeDesc.SetActive(!isForTheClock);
    _bestRecordIndicator->ShowRecord(
        map.leaderboard().empty() ? Commons::LeaderboardEntry() : map.leaderboard(0));
    _myRecordIndicator->ShowRecord(map.myentry());
    _txtClearRate.Set(Format("{0} %", int(100 * _map.ClearRate())));
    _btnLeaderboard.SetInteractable(!map.leaderboard().empty());
}

void MapDetailPopupUI::ShowFavorites() const {
    _btnFavorites.SetActive(_map.IsPublished());
    _btnFavorites.SetSetting("on", _map.Favorites());
}

// There is always one way to race here against bots, unless the player is in a party.
void MapDetailPopupUI::ContentOff() const {
    const bool isOpen =
        DataManager::IsOpen(OutGameContents::Challenge) && !GroupSessionManager::IsEnteredGroup();
    _btnPlay.SetActive(isOpen);
    _btnSingleWithBot.SetActive(!isOpen || _map.MapMode() == ModeType::TimeAttack);
    _btnHost.SetActive(DataManager::IsOpen(OutGameContents::HostGame));
}

// All others that are as hard.
void MapDetailPopupUI::OnClickTag() {
    UIManager::Instance().CloseUI<MapDetailPopupUI>();
    LyrithWorldUI::OpenMaps({"difficulty", _map.Entry.difficulty()});
}

}  // namespace Orvanta
