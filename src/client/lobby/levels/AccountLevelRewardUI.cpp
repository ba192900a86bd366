/*
 * Adds a stadium header to the track of levels in the base class. Scrolling or refreshing the
 * track leads to OnScrolledTo, which compares the level's stadium with _currentStadiumId and
 * updates the header when it differs. The two arrow buttons work the other way round: they only
 * scroll the track, and the header follows through OnScrolledTo.
 */
#include "lobby/levels/AccountLevelRewardUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/StadiumData.h"
#include "lobby/levels/stadiums/StadiumsUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(AccountLevelRewardUI)

void AccountLevelRewardUI::OnCreated() {
    LevelRewardUI::OnCreated();
    _btnPrevStadium.Clicked().Add([this] { ScrollToNeighbourStadium(-1); });
    _btnNextStadium.Clicked().Add([this] { ScrollToNeighbourStadium(1); });
    _btnStadium.Clicked().Add([this] { StadiumsUI::Open(_currentStadiumId); });
}

RewardTrack AccountLevelRewardUI::GetRewardTrack() const {
    return RewardTrack::OfAccount(UserDataManager::Instance().UserData);
}

void AccountLevelRewardUI::Refresh() {
    // Makes OnScrolledTo set the texts of the stadium again, because the language may have changed.
    _currentStadiumId.clear();
    // Must come after the clearing, because the base class calls OnScrolledTo from within Refresh.
    LevelRewardUI::Refresh();
}

// Shows the stadium to which the level belongs.
void AccountLevelRewardUI::OnScrolledTo(const LevelRewardSlotData& level) {
    const StadiumData* stadium = DataManager::StadiumData.Find(level.TargetStadiumId);
    // Scrolling calls this again and again, so the same stadium returns early. A level whose
    // stadium isn't found leaves the header as it is.
    if (!stadium || stadium->Id == _currentStadiumId) return;
    _currentStadiumId = stadium->Id;
    Self().SetSetting("stadium", stadium->Order);
    _imgStadium.Set(AtlasManager::GetSprite(stadium->IconPath));
    _imgBanner.Set(AtlasManager::GetSprite(stadium->BannerPath));
    _txtStadiumHeader.Set(
        Format(LocalizationManager::Get(LocalizationKey::UI_STADIUM_HEADER), stadium->Order));
    _txtStadiumName.Set(stadium->Name());
    const std::vector<LevelRewardSlotData>& levels = _scroll->Data();
    // The base class calls OnScrolledTo only for a track that has levels, so front() and back()
    // exist.
    _btnPrevStadium.SetInteractable(levels.front().TargetStadiumId != stadium->Id);
    _btnNextStadium.SetInteractable(levels.back().TargetStadiumId != stadium->Id);
}

// Scrolls to the first level of the next stadium, or of the previous one if `offset` is -1.
void AccountLevelRewardUI::ScrollToNeighbourStadium(int offset) {
    const std::vector<LevelRewardSlotData>& levels = _scroll->Data();
    const auto stadiumOrderOf = [](const LevelRewardSlotData& level) {
        const StadiumData* stadium = DataManager::StadiumData.Find(level.TargetStadiumId);
        return stadium ? stadium->Order : 0;
    };
    const int targetOrder = DataManager::StadiumData[_currentStadiumId].Order + offset;
    // Relies on consecutive Order values: from order 3, an offset of -1 looks for order 2. If no
    // level has that order, the track stays where it is.
    const auto firstLevel = std::ranges::find(levels, targetOrder, stadiumOrderOf);
    if (firstLevel != levels.end()) _scroll->ScrollTo(size_t(firstLevel - levels.begin()));
}

}  // namespace Orvanta
