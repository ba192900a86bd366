/*
 * Lets the player try out a line-up on a copy of the room's runners and hands it over only on
 * confirmation. Opening fills the list with the owned runners and copies the current line-up into
 * `_placedHeroIds`. A click in the list sets the target, and a click on a place then moves the
 * target there, while the automatic choice replaces the whole line-up. These paths end in Refresh,
 * which redraws the places, the sets and the total from the copy. Closing without confirming drops
 * the copy, because the next opening overwrites it.
 */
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

// Searches the factions in table order and returns the first that lists the hero. The result is
// null if none does, so callers must check it.
const FactionData* FindFactionOf(int heroId) {
    for (const auto& [id, faction] : DataManager::FactionData)
        if (std::ranges::count(faction.HeroIds, heroId) > 0) return &faction;
    return nullptr;
}

// Returns the combination of at most `maxCount` runners that has the highest performance. Tries all
// combinations, which is fast enough for the few runners in the game.
std::vector<RoomRunner> FindBestRunners(const std::vector<RoomRunnerSlotData>& ownedRunners, int maxCount) {
    // Starts below zero so that even a total of 0 counts as an improvement. The empty combination
    // comes first, as number 0.
    float bestPerformance = -1;
    std::vector<RoomRunner> bestRunners;
    // Bit i of `combination` says whether the runner with the index i is included.
    const unsigned combinationCount = 1u << ownedRunners.size();
    // With three owned runners, the numbers run from 0 to 7, and 5 (binary 101) stands for the
    // runners with the indexes 0 and 2. Each further runner doubles the number of rounds.
    for (unsigned combination = 0; combination < combinationCount; ++combination) {
        // Each set bit is one runner. With two places, 7 (binary 111) is skipped before its list
        // is built.
        if (std::popcount(combination) > maxCount) continue;
        std::vector<RoomRunner> runners;
        for (size_t i = 0; i < ownedRunners.size(); ++i) {
            const bool isIncluded = (combination >> i & 1) != 0;
            if (isIncluded)
                runners.push_back({.HeroId = ownedRunners[i].HeroID, .Level = ownedRunners[i].Level});
        }
        const float performance = RoomPerformance::Total(runners);
        // On a tie the earlier combination stays, so the result depends on the order of
        // `ownedRunners` but is the same for the same input.
        if (performance <= bestPerformance) continue;
        bestPerformance = performance;
        bestRunners = runners;
    }
    return bestRunners;
}

}  // namespace

void RoomPopUpSelectRunners::OnCreated() {
    // `place` is captured by value, so each handler keeps the index of its own slot after the loop
    // has moved on.
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place)
        _selectedRunnerSlots[place]->Clicked().Add([this, place] { SelectHeroSlot(place); });
    _btnSetOptionList.Clicked().Add([] { RoomPopUpSetOptions::Open(); });
    _btnAutoSelect.Clicked().Add(*this, &RoomPopUpSelectRunners::SelectBest);
    _btnConfirm.Clicked().Add(*this, &RoomPopUpSelectRunners::Confirm);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpSelectRunners>(); });
}

// The line-up must be ready before SelectTargetRunner is called, because that ends in Refresh,
// which reads `_placedHeroIds`.
Task<> RoomPopUpSelectRunners::OnOpen() {
    const auto onRunnerClicked = [this](int heroId) { SelectTargetRunner(heroId); };
    std::vector<RoomRunnerSlotData> runners;
    for (const UserData::HeroData& hero : UserDataManager::Instance().UserData.Heroes) {
        const bool isOwned = hero.Level > 0;
        if (isOwned)
            runners.push_back({.HeroID = hero.HeroId, .Level = hero.Level, .Select = onRunnerClicked});
    }
    _runnerSlotList->SetData(std::move(runners));
    _placedHeroIds = PlayersRoom::Current().HeroIds;
    // From here on, the size of the vector tells Refresh how many places are unlocked. Two ids
    // with three unlocked places become the two ids and one NoRunner; surplus ids would be cut
    // off.
    _placedHeroIds.resize(size_t(PlayersRoom::CountUnlockedPlaces()), PlayersRoom::NoRunner);
    SelectTargetRunner(PlayersRoom::NoRunner);  // the player chooses the target in the list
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
    // Cleared before the early return, so that the number of the previous target doesn't remain
    // when there is no target.
    _textPerformance.Set("");
    if (!hero) return;
    _iconPortraitSelected.Set(AtlasManager::GetSprite(hero->SelectSlot_PortraitPath));
    // The base performance of this runner alone, without the bonuses of sets. Those are listed by
    // UpdateSetOptionList.
    const float performance = RoomPerformance::Base(PlayersRoom::FindRunners({_targetHeroId}));
    _textPerformance.Set(Format("+{0}", performance));
}

void RoomPopUpSelectRunners::ShowTargetFaction() {
    const FactionData* faction = FindFactionOf(_targetHeroId);
    _iconFactionSelected.SetActive(faction);
    _textFactionName.Set(faction ? faction->FactionName() : "");
    if (faction) _iconFactionSelected.Set(AtlasManager::GetSprite(faction->FactionIconPath));
}

// Puts the target into this place and empties the target's previous place. The target is the runner whom the
// player has clicked in the list. Without a target, empties this place.
void RoomPopUpSelectRunners::SelectHeroSlot(size_t place) {
    // The old place must be emptied first, since the reverse order would also erase the target
    // from its new place. With the places 7, 3, empty and the target 3, a click on the first place
    // gives 3, empty, empty, and runner 7 drops out. `place` must lie within the vector; the
    // buttons of locked places are disabled for that reason.
    std::ranges::replace(_placedHeroIds, _targetHeroId, PlayersRoom::NoRunner);
    _placedHeroIds[place] = _targetHeroId;
    Refresh();
}

void RoomPopUpSelectRunners::SelectBest() {
    const int placeCount = int(_placedHeroIds.size());
    const std::vector<RoomRunner> bestRunners = FindBestRunners(_runnerSlotList->Data(), placeCount);
    // Emptying all places first keeps earlier runners from staying behind, perhaps as duplicates,
    // when fewer runners than places are chosen. The copy below fits because FindBestRunners
    // returns at most `placeCount` runners.
    std::ranges::fill(_placedHeroIds, PlayersRoom::NoRunner);
    std::ranges::transform(bestRunners, _placedHeroIds.begin(), &RoomRunner::HeroId);
    Refresh();
}

void RoomPopUpSelectRunners::Refresh() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place) {
        const bool isUnlocked = place < _placedHeroIds.size();
        // The vector has no entry for a locked place, so it must not be indexed there.
        const int heroId = isUnlocked ? _placedHeroIds[place] : PlayersRoom::NoRunner;
        _selectedRunnerSlots[place]->Show(heroId, isUnlocked);
    }
    UpdateSetOptionList();
    const float total = RoomPerformance::Total(PlayersRoom::FindRunners(_placedHeroIds));
    // Rounded up, so a total of 12.1 is shown as 13.
    _textTotalPerformance.Set(Format("+ {0}", int(std::ceil(total))));
}

// Lists the target's sets, each with the amount by which the target would raise its bonus. A set gives a
// bonus if several of its runners live in the room.
void RoomPopUpSelectRunners::UpdateSetOptionList() {
    std::vector<int> heroIdsWithTarget = _placedHeroIds;
    const bool isTargetPlaced = std::ranges::count(_placedHeroIds, _targetHeroId) > 0;
    // This list is only for comparison, so it may hold one runner more than there are places. A
    // target who is already placed must not be counted twice.
    if (!isTargetPlaced) heroIdsWithTarget.push_back(_targetHeroId);
    const std::vector<RoomRunner> placedRunners = PlayersRoom::FindRunners(_placedHeroIds);
    const std::vector<RoomRunner> runnersWithTarget = PlayersRoom::FindRunners(heroIdsWithTarget);
    std::vector<RoomSetOptionSlotData> sets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData) {
        const bool isTargetInSet = std::ranges::count(set.HeroIds, _targetHeroId) > 0;
        if (!isTargetInSet) continue;
        const int placedMemberCount = RoomPerformance::CountMembers(set, placedRunners);
        const float bonusWithoutTarget = RoomPerformance::BonusOfSet(set, placedMemberCount);
        RoomSetOptionSlotData slot(set, runnersWithTarget);
        // If the set gives 0.1 with the placed runners and 0.25 with the target, 0.15 remains. For
        // a target who is already placed, both lists are the same, so 0 remains and the row shows
        // no bonus text.
        slot.BonusRate -= bonusWithoutTarget;  // what remains is the target's contribution
        sets.push_back(slot);
    }
    _selectedSetOptionList->SetData(std::move(sets));
}

void RoomPopUpSelectRunners::Confirm() {
    PlayersRoom::PlaceRunners(_placedHeroIds);
    UIManager::Instance().CloseUI<RoomPopUpSelectRunners>();
}

}  // namespace Orvanta
