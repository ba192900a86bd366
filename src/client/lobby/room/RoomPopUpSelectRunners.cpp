#include "lobby/room/RoomPopUpSelectRunners.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/FactionData.h"
#include "data/heroes/HeroData.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/room/RoomPopUpSetOptions.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomPopUpSelectRunners)

void RoomPopUpSelectRunners::OnCreated() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place)
        _selectedRunnerSlots[place]->Clicked().Add([this, place] { SelectHeroSlot(place); });
    _btnSetOptionList.Clicked().Add([] { RoomPopUpSetOptions::Open(); });
    _btnAutoSelect.Clicked().Add(*this, &RoomPopUpSelectRunners::SelectBest);
    _btnConfirm.Clicked().Add(*this, &RoomPopUpSelectRunners::Confirm);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpSelectRunners>(); });
}

Task<> RoomPopUpSelectRunners::OnOpen() {
    std::vector<RoomRunnerSlotData> runners;
    for (const UserData::HeroData& own : UserDataManager::Instance().UserData.Heroes)
        if (own.Level > 0)
            runners.push_back({own.HeroId, own.Level, [this](int heroId) { SelectTargetRunner(heroId); }});
    _runnerSlotList->SetData(std::move(runners));
    _selectedHeroIds = PlayersRoom::Current().HeroIds;
    _selectedHeroIds.resize(size_t(PlayersRoom::CountOpenPlaces()));
    SelectTargetRunner(0);
    return {};
}

void RoomPopUpSelectRunners::SelectTargetRunner(int heroId) {
    _targetHeroId = heroId;
    const HeroData* hero = DataManager::GetHero(heroId);
    _iconPortraitSelected.SetActive(hero);
    _iconFactionSelected.SetActive(false);
    _textFactionName.Set("");
    _textHeroName.Set(hero ? hero->FullName() : "");
    _textPerformance.Set(
        hero ? Format("+{0}", RoomPerformance::Base(PlayersRoom::FindRunners({heroId}))) : "");
    if (hero) _iconPortraitSelected.Set(AtlasManager::GetSprite(hero->SelectSlot_PortraitPath));
    for (const auto& [id, faction] : DataManager::FactionData) {
        if (std::ranges::count(faction.HeroIds, heroId) == 0) continue;
        _iconFactionSelected.SetActive(true);
        _iconFactionSelected.Set(AtlasManager::GetSprite(faction.FactionIconPath));
        _textFactionName.Set(faction.FactionName());
        break;
    }
    Refresh();
}

// Puts the picked runner into the place and empties the runner's previous place. If no runner is picked,
// empties this place.
void RoomPopUpSelectRunners::SelectHeroSlot(size_t place) {
    if (_targetHeroId) std::ranges::replace(_selectedHeroIds, _targetHeroId, 0);
    _selectedHeroIds[place] = _targetHeroId;
    Refresh();
}

// Selects the runners with the best performance together. Tries all combinations, which is fast enough for
// the number of runners.
void RoomPopUpSelectRunners::SelectBest() {
    const std::vector<RoomRunnerSlotData>& owned = _runnerSlotList->Data();
    float bestPerformance = -1;
    std::vector<RoomRunner> bestRunners;
    for (unsigned combination = 0; combination < 1u << owned.size(); ++combination) {
        if (std::popcount(combination) > int(_selectedHeroIds.size())) continue;
        std::vector<RoomRunner> runners;
        for (size_t i = 0; i < owned.size(); ++i)
            if (combination >> i & 1) runners.push_back({owned[i].HeroID, owned[i].Level});
        const float performance = RoomPerformance::Total(runners);
        if (performance <= bestPerformance) continue;
        bestPerformance = performance;
        bestRunners = runners;
    }
    std::ranges::fill(_selectedHeroIds, 0);
    std::ranges::transform(bestRunners, _selectedHeroIds.begin(), &RoomRunner::HeroId);
    Refresh();
}

void RoomPopUpSelectRunners::Refresh() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place) {
        const bool isOpen = place < _selectedHeroIds.size();
        _selectedRunnerSlots[place]->Show(isOpen ? _selectedHeroIds[place] : 0, isOpen);
    }
    UpdateSetOptionList();
    const float total = RoomPerformance::Total(PlayersRoom::FindRunners(_selectedHeroIds));
    _textTotalPerformance.Set(Format("+ {0}", int(std::ceil(total))));
}

// Lists the sets to which the picked runner belongs, with the bonus that this runner would add.
void RoomPopUpSelectRunners::UpdateSetOptionList() {
    const std::vector<RoomRunner> selected = PlayersRoom::FindRunners(_selectedHeroIds);
    const bool isPickedNew = std::ranges::count(_selectedHeroIds, _targetHeroId) == 0;
    std::vector<RoomRunner> withPicked = selected;
    if (isPickedNew && _targetHeroId) withPicked.push_back(PlayersRoom::FindRunners({_targetHeroId}).front());
    std::vector<RoomSetOptionSlotData> sets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData) {
        if (std::ranges::count(set.HeroIds, _targetHeroId) == 0) continue;
        RoomSetOptionSlotData& slot = sets.emplace_back(set, withPicked);
        slot.Rate = isPickedNew ? slot.Rate - RoomPerformance::BonusOfSet(set, slot.Members - 1) : 0;
    }
    _selectedSetOptionList->SetData(std::move(sets));
}

void RoomPopUpSelectRunners::Confirm() {
    PlayersRoom::Place(_selectedHeroIds);
    UIManager::Instance().CloseUI<RoomPopUpSelectRunners>();
}

}  // namespace Orvanta
