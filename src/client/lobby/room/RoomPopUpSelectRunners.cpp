#include "lobby/room/RoomPopUpSelectRunners.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/FactionData.h"
#include "data/heroes/HeroData.h"
#include "lobby/room/RoomPopUpSetOptions.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomPopUpSelectRunners)

namespace {

const FactionData* FindFactionOf(int heroId) {
    for (const auto& [id, faction] : DataManager::FactionData)
        if (std::ranges::count(faction.HeroIds, heroId) > 0) return &faction;
    return nullptr;
}

// Returns the runners with the best performance together, at most `maxCount`. Tries all combinations, which
// is fast enough for the number of runners.
std::vector<RoomRunner> FindBestRunners(const std::vector<RoomRunnerSlotData>& ownedRunners, int maxCount) {
    float bestPerformance = -1;
    std::vector<RoomRunner> bestRunners;
    // Each bit of a combination says whether it includes the runner with the bit's index.
    const unsigned combinationCount = 1u << ownedRunners.size();
    for (unsigned combination = 0; combination < combinationCount; ++combination) {
        if (std::popcount(combination) > maxCount) continue;
        std::vector<RoomRunner> runners;
        for (size_t i = 0; i < ownedRunners.size(); ++i) {
            const bool isIncluded = (combination >> i & 1) != 0;
            if (isIncluded)
                runners.push_back({.HeroId = ownedRunners[i].HeroID, .Level = ownedRunners[i].Level});
        }
        const float performance = RoomPerformance::Total(runners);
        if (performance <= bestPerformance) continue;
        bestPerformance = performance;
        bestRunners = runners;
    }
    return bestRunners;
}

}  // namespace

void RoomPopUpSelectRunners::OnCreated() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place)
        _selectedRunnerSlots[place]->Clicked().Add([this, place] { SelectHeroSlot(place); });
    _btnSetOptionList.Clicked().Add([] { RoomPopUpSetOptions::Open(); });
    _btnAutoSelect.Clicked().Add(*this, &RoomPopUpSelectRunners::SelectBest);
    _btnConfirm.Clicked().Add(*this, &RoomPopUpSelectRunners::Confirm);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpSelectRunners>(); });
}

Task<> RoomPopUpSelectRunners::OnOpen() {
    const auto pick = [this](int heroId) { SelectTargetRunner(heroId); };
    std::vector<RoomRunnerSlotData> runners;
    for (const UserData::HeroData& hero : UserDataManager::Instance().UserData.Heroes) {
        const bool isUnlocked = hero.Level > 0;
        if (isUnlocked) runners.push_back({.HeroID = hero.HeroId, .Level = hero.Level, .Pick = pick});
    }
    _runnerSlotList->SetData(std::move(runners));
    _selectedHeroIds = PlayersRoom::Current().HeroIds;
    _selectedHeroIds.resize(size_t(PlayersRoom::CountOpenPlaces()), PlayersRoom::NoRunner);
    SelectTargetRunner(PlayersRoom::NoRunner);
    return {};
}

void RoomPopUpSelectRunners::SelectTargetRunner(int heroId) {
    _targetHeroId = heroId;
    ShowTargetRunner();
    ShowTargetFaction();
    Refresh();
}

void RoomPopUpSelectRunners::ShowTargetRunner() {
    const HeroData* hero = DataManager::GetHero(_targetHeroId);
    _iconPortraitSelected.SetActive(hero);
    _textHeroName.Set(hero ? hero->FullName() : "");
    _textPerformance.Set("");
    if (!hero) return;
    _iconPortraitSelected.Set(AtlasManager::GetSprite(hero->SelectSlot_PortraitPath));
    const float performance = RoomPerformance::Base(PlayersRoom::FindRunners({_targetHeroId}));
    _textPerformance.Set(Format("+{0}", performance));
}

void RoomPopUpSelectRunners::ShowTargetFaction() {
    const FactionData* faction = FindFactionOf(_targetHeroId);
    _iconFactionSelected.SetActive(faction);
    _textFactionName.Set(faction ? faction->FactionName() : "");
    if (faction) _iconFactionSelected.Set(AtlasManager::GetSprite(faction->FactionIconPath));
}

// Puts the picked runner into the place and empties the runner's previous place. If no runner is picked,
// empties this place.
void RoomPopUpSelectRunners::SelectHeroSlot(size_t place) {
    std::ranges::replace(_selectedHeroIds, _targetHeroId, PlayersRoom::NoRunner);
    _selectedHeroIds[place] = _targetHeroId;
    Refresh();
}

void RoomPopUpSelectRunners::SelectBest() {
    const int placeCount = int(_selectedHeroIds.size());
    const std::vector<RoomRunner> bestRunners = FindBestRunners(_runnerSlotList->Data(), placeCount);
    std::ranges::fill(_selectedHeroIds, PlayersRoom::NoRunner);
    std::ranges::transform(bestRunners, _selectedHeroIds.begin(), &RoomRunner::HeroId);
    Refresh();
}

void RoomPopUpSelectRunners::Refresh() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place) {
        const bool isOpen = place < _selectedHeroIds.size();
        const int heroId = isOpen ? _selectedHeroIds[place] : PlayersRoom::NoRunner;
        _selectedRunnerSlots[place]->Show(heroId, isOpen);
    }
    UpdateSetOptionList();
    const float total = RoomPerformance::Total(PlayersRoom::FindRunners(_selectedHeroIds));
    _textTotalPerformance.Set(Format("+ {0}", int(std::ceil(total))));
}

// Lists the sets to which the picked runner belongs, with the bonus that this runner would add.
void RoomPopUpSelectRunners::UpdateSetOptionList() {
    const bool isTargetPlaced = std::ranges::count(_selectedHeroIds, _targetHeroId) > 0;
    std::vector<int> heroIdsWithTarget = _selectedHeroIds;
    if (!isTargetPlaced) heroIdsWithTarget.push_back(_targetHeroId);
    const std::vector<RoomRunner> runnersWithTarget = PlayersRoom::FindRunners(heroIdsWithTarget);
    std::vector<RoomSetOptionSlotData> sets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData) {
        const bool isTargetInSet = std::ranges::count(set.HeroIds, _targetHeroId) > 0;
        if (!isTargetInSet) continue;
        RoomSetOptionSlotData& slot = sets.emplace_back(set, runnersWithTarget);
        // slot.Rate is the bonus with the picked runner. Subtracts the bonus that the set already brings. If
        // the picked runner already has a place, both are equal, so no bonus is shown.
        const int placedMembers = isTargetPlaced ? slot.Members : slot.Members - 1;
        slot.Rate -= RoomPerformance::BonusOfSet(set, placedMembers);
    }
    _selectedSetOptionList->SetData(std::move(sets));
}

void RoomPopUpSelectRunners::Confirm() {
    PlayersRoom::PlaceRunners(_selectedHeroIds);
    UIManager::Instance().CloseUI<RoomPopUpSelectRunners>();
}

}  // namespace Orvanta
