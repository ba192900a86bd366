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
    _selectedHeroIds = PlayersRoom::Now().HeroIds;
    _selectedHeroIds.resize(size_t(PlayersRoom::CountPlaces()));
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
    _textPerformance.Set(hero ? Format("+{0}", RoomPerformance::Base(PlayersRoom::RunnersOf({heroId}))) : "");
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

// A runner has only one place, so the picked runner moves from the previous one.
void RoomPopUpSelectRunners::SelectHeroSlot(size_t place) {
    if (_targetHeroId) std::ranges::replace(_selectedHeroIds, _targetHeroId, 0);
    _selectedHeroIds[place] = _targetHeroId;
    Refresh();
}

// Tries all combinations, which is fast enough for the number of runners.
void RoomPopUpSelectRunners::SelectBest() {
    const std::vector<RoomRunnerSlotData>& own = _runnerSlotList->Data();
    float best = -1;
    std::vector<int> chosen;
    for (unsigned choice = 0; choice < 1u << own.size(); ++choice) {
        if (std::popcount(choice) > int(_selectedHeroIds.size())) continue;
        std::vector<RoomRunner> runners;
        for (size_t i = 0; i < own.size(); ++i)
            if (choice >> i & 1) runners.push_back({own[i].HeroID, own[i].Level});
        const float worth = RoomPerformance::Total(runners);
        if (worth <= best) continue;
        best = worth;
        chosen.clear();
        for (const RoomRunner& runner : runners) chosen.push_back(runner.HeroId);
    }
    chosen.resize(_selectedHeroIds.size());
    _selectedHeroIds = chosen;
    Refresh();
}

void RoomPopUpSelectRunners::Refresh() {
    for (size_t place = 0; place < _selectedRunnerSlots.size(); ++place) {
        const bool isOpen = place < _selectedHeroIds.size();
        _selectedRunnerSlots[place]->Show(isOpen ? _selectedHeroIds[place] : 0, isOpen);
    }
    UpdateSetOptionList();
    const float total = RoomPerformance::Total(PlayersRoom::RunnersOf(_selectedHeroIds));
    _textTotalPerformance.Set(Format("+ {0}", int(std::ceil(total))));
}

// Lists the sets to which the picked runner belongs, with the bonus that this runner would add.
void RoomPopUpSelectRunners::UpdateSetOptionList() {
    const std::vector<RoomRunner> living = PlayersRoom::RunnersOf(_selectedHeroIds);
    const bool isNew = std::ranges::count(_selectedHeroIds, _targetHeroId) == 0;
    std::vector<RoomRunner> together = living;
    if (isNew && _targetHeroId) together.push_back(PlayersRoom::RunnersOf({_targetHeroId}).front());
    std::vector<RoomSetOptionSlotData> sets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData) {
        if (std::ranges::count(set.HeroIds, _targetHeroId) == 0) continue;
        RoomSetOptionSlotData& slot = sets.emplace_back(set, together);
        slot.Rate = isNew ? slot.Rate - RoomPerformance::BonusOfSet(set, slot.Members - 1) : 0;
    }
    _selectedSetOptionList->SetData(std::move(sets));
}

void RoomPopUpSelectRunners::Confirm() {
    PlayersRoom::Place(_selectedHeroIds);
    UIManager::Instance().CloseUI<RoomPopUpSelectRunners>();
}

}  // namespace Orvanta
