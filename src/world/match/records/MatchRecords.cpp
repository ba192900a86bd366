#include "core/Clock.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/phases/IGamePhaseManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "objects/Component.h"
#include "objects/templates/ComponentType.h"
#include "simulation/OV.h"

namespace Orvanta {

// Records the course of a match for missions: wins and their times, places, and damage.
class MatchRecords final : public Component, Listener<GamePhaseChangedEvent> {
    using enum MissionType;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }

    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase == GamePhase::Running) StartClocks();
        if (event.Phase == GamePhase::RoundResult || event.Phase == GamePhase::POTG) RecordWin(RoundWin);
        if (event.Phase == GamePhase::POTG) RecordWin(GameWin);
        if (event.Phase != GamePhase::GameResult) return;
        RecordPlaces();  // even if nobody has won
        RecordDamage();
    }

    static int Now() { return int(Time().SinceStart()); }

    // The clocks are the same for all players, so they are recorded for a null player.
    static void StartClocks() {
        GamePlayDataManager& records = GamePlayDataManager::Instance();
        records.Recording({}, RoundWin, MissionMeasureType::Time, Now());
        if ((*OV::GamePhaseManager)->IsFirstRound())
            records.Recording({}, GameWin, MissionMeasureType::Time, Now());
    }

    static void RecordWin(MissionType what) {
        GamePlayDataManager& records = GamePlayDataManager::Instance();
        const auto seconds = records.StopRecording({}, what, MissionMeasureType::Time, Now());
        const GameManager* match = GameManager::Instance->Get();
        const Participant* winner = match ? PlayerManager::Get(match->RoundWinningPlayer()) : nullptr;
        if (!winner) return;
        const std::map<MissionPropertyType, int> hero{{MissionPropertyType::Hero, winner->HeroID}};
        records.UpdateGamePlayData(
            winner->GetPlayerRef(), what, {MissionMeasureType::Time, seconds.value_or(0), hero});
        records.UpdateGamePlayData(winner->GetPlayerRef(), what, {MissionMeasureType::Count, 1, hero});
    }

    static void RecordPlaces() {
        int place = 0;
        for (const InactivePlayer& one :
            PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType()))
            GamePlayDataManager::Instance().UpdateGamePlayData(one.PlayerRef, MatchCount,
                {MissionMeasureType::Count, 1,
                    {{MissionPropertyType::MatchType, int(GameManager::Room().MatchType)},
                        {MissionPropertyType::Hero, one.HeroID}, {MissionPropertyType::Rank, ++place}}});
    }

    static void RecordDamage() {
        const auto add = [](PlayerRef player, MissionType what, float damage) {
            GamePlayDataManager::Instance().UpdateGamePlayData(
                player, what, {MissionMeasureType::Damage, int(damage), {}});
        };
        for (const InactivePlayer& one : PlayerManager::TotalPlayers()) {
            add(one.PlayerRef, TotalDamageDealt, one.PlayData.TotalDamageDealt);
            add(one.PlayerRef, TotalDamageTaken, one.PlayData.TotalDamageTaken);
        }
    }
};
REGISTER_COMPONENT(MatchRecords)

}  // namespace Orvanta
