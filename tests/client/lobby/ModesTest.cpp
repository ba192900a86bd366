/*
 * Plays through the mode cards of the lobby against a test backend and checks that the card a
 * player picks decides which race starts. A helper picks a card by its index. One test starts the
 * races of the cards in turn and returns to the lobby between them; the other checks that the
 * choice outlives a restart.
 */
#include <gtest/gtest.h>

#include "account/UserDataManager.h"
#include "calls/Matchmake.h"
#include "data/modes/GameModeSelectionData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/modes/SelectedMode.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/OV.h"

namespace Orvanta {
namespace {

class Modes : public Lobby {
protected:
    // Selects the mode whose card has this index.
    static void Choose(int index) {
        Click("_btnMode");
        RunFrames(30);
        std::vector<Widget> cards;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
            if (each->Object().Name() == "_btnSlot") cards.emplace_back(each->Object());
        // In a helper, a failed ASSERT leaves only the helper, and the test goes on.
        ASSERT_EQ(cards.size(), DataManager::GameModeSelectionData->Size());
        SimulatedFinger::Mouse().Click(cards[size_t(index)]);
        RunFrames(30);
    }
};

TEST_F(Modes, StartTheRaceOfTheirCard) {
    std::atomic<bool> isAskedForRace = false;
    backend.On(Calls::Matchmake::Matchmake, [&](auto&, auto&) {
        isAskedForRace = true;
        return grpc::Status::OK;
    });
    Enter();
    // The loop ends when no card has this index. Card 0 is left for the end, since its Play button
    // asks the backend for a match instead.
    for (int index = 1; const GameModeSelectionData* card = SelectedMode::Card(index); ++index) {
        if (card->Mode == ModeType::TimeAttack) continue;  // its card leads to the published maps
        Choose(index);
        EXPECT_EQ(Reads("_txtTitle"), card->Title());
        Press("<Gamepad>/buttonSouth");  // the Play button has the focus now
        RunUntil([] { return OV::CurrentPhase() == GamePhase::Countdown; });
        EXPECT_EQ(GameManager::Room().Mode, card->Mode);
        EXPECT_EQ(PlayerManager::ActivePlayerCount(), 4);
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
        RunUntil([] { return UIManager::Instance().IsOpenedUI<LobbyUI>(); });
        RunFrames(3);
    }
    Choose(0);
    Click("_btnPlay");
    RunUntil([&] { return bool(isAskedForRace); });
}

TEST_F(Modes, StaySelectedAfterARestart) {
    Enter();
    Click("_btnMode");
    RunFrames(30);
    Click("_btnHelp");  // the help button of the last card
    RunFrames(30);
    EXPECT_EQ(Reads("_txtDesc"), "The ground gives way: don't fall!");
    Click("_btnSelect");
    RunFrames(30);
    EXPECT_TRUE(Item("_btnBack")) << "the cards should stay open";
    Click("_btnBack");
    EXPECT_EQ(Reads("_txtTitle"), "Falling sky");
    // The selected mode must survive the options in memory being reset and the manager initialized
    // again, which stands for a restart.
    UserDataManager::Instance().GameOptionSaveData = {};
    UserDataManager::Instance().InitializeSingleton();
    EXPECT_EQ(SelectedMode::Card(SelectedMode::Index())->Mode, ModeType::FallingSky);
}

}  // namespace
}  // namespace Orvanta
