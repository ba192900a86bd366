#include "lobby/world/MapDetailPopupUI.h"

#include <algorithm>

#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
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
    ShowRecords();
    ShowFavorites();
    ContentOff();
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
    const Commons::LeaderboardEntry best =
        map.leaderboard().empty() ? Commons::LeaderboardEntry() : map.leaderboard(0);
    _txtBestTime.Set(TimeUtils::TimeToStringScore(best.score()));
    _txtBestRunner.Set(
        best.nickname().empty() ? std::string("-") : Utils::RunnerTagToRichText(best.nickname(), TagColor));
    _txtMyTime.Set(TimeUtils::TimeToStringScore(map.myentry().score()));
    _txtClearRate.Set(Format("{0} %", int(100 * _map.ClearRate())));
    _btnLeaderboard.SetInteractable(!map.leaderboard().empty());
}

void MapDetailPopupUI::ShowFavorites() const {
    _btnFavorites.SetActive(_map.IsPublished());
    _btnFavorites.SetSetting("on", _map.Favorites());
}

// There is always one way to race here against bots.
void MapDetailPopupUI::ContentOff() const {
    const bool isOpen = !std::ranges::count(DataManager::GameConfig->OutgameClosedContents, "Challenge");
    _btnPlay.SetActive(isOpen);
    _btnSingleWithBot.SetActive(!isOpen || _map.MapMode() == ModeType::TimeAttack);
}

// All others that are as hard.
void MapDetailPopupUI::OnClickTag() {
    UIManager::Instance().CloseUI<MapDetailPopupUI>();
    LyrithWorldUI::OpenMaps({"difficulty", _map.Entry.difficulty()});
}

}  // namespace Orvanta
