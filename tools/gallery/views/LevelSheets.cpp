/*
 * Fills the shared user data with a level, some experience and reward tasks, then opens one level
 * screen per sheet. LevelSheet does the common work in OnStarted and leaves the choice of screen
 * to Open, which each subclass overrides. The data is written before Show starts, so it is
 * complete when Open runs two frames later.
 */
#include "account/UserDataManager.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/MasteryLevelData.h"
#include "lobby/levels/AccountLevelRewardUI.h"
#include "lobby/levels/MasteryInfoUI.h"
#include "lobby/levels/MasteryLevelRewardUI.h"
#include "lobby/levels/stadiums/StadiumsUI.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

// The screens for rewards of levels, with the data of a player who has reached half of them.

namespace Orvanta {

namespace {

template <class Levels>
void Reach(const Levels& levels, int reached, int claimed) {
    // Levels up to `claimed` get -1, those above it up to `reached` get 1, and higher ones are
    // left as they were. With 12 and 10, level 10 gets -1, levels 11 and 12 get 1, and level 13 is
    // not touched.
    for (const auto& [number, level] : levels)
        if (number <= reached)
            UserDataManager::Instance().UserData.ClaimableTasks.Set(level.TaskId, number <= claimed ? -1 : 1);
}

class LevelSheet : public Screen {
protected:
    virtual void Open() = 0;

private:
    void OnStarted() override {
        UserData& player = UserDataManager::Instance().UserData;
        player.AccountLevel = 12;
        player.Exp = 3700;
        player.Heroes = {{.HeroId = 4, .Level = 3, .MasteryLevel = 5, .MasteryExp = 1300}};
        Reach(*DataManager::AccountLevelData, 12, 10);
        Reach(DataManager::MasteryLevelData[4], 5, 4);
        Show();
    }
    Routine Show() {
        Screens->Load("Lobby");
        // OnStarted returns at this wait, and the screen opens later from the resumed routine.
        co_await NextFrame();
        co_await NextFrame();
        Open();
    }
};
class LevelsSheet final : public LevelSheet {
    void Open() override { UIManager::Instance().OpenUI<AccountLevelRewardUI>(); }
};
class StadiumSheet final : public LevelSheet {
    void Open() override { StadiumsUI::Open("stadium_3"); }
};
class FirstStadiumSheet final : public LevelSheet {
    void Open() override { StadiumsUI::Open("stadium_1"); }
};
class MasterySheet final : public LevelSheet {
    void Open() override { MasteryLevelRewardUI::Open(4); }
};
class MasteryInfoSheet final : public LevelSheet {
    void Open() override { View::Create<MasteryInfoUI>(&Object()).ShowMasteryInfo(4); }
};
REGISTER_COMPONENT(LevelsSheet)
REGISTER_COMPONENT(StadiumSheet)
REGISTER_COMPONENT(FirstStadiumSheet)
REGISTER_COMPONENT(MasterySheet)
REGISTER_COMPONENT(MasteryInfoSheet)

}  // namespace

}  // namespace Orvanta
