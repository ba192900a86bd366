/*
 * Turns phase changes into mission records. Running starts the clocks, RoundResult and POTG stop
 * them and credit the winner, and GameResult adds the places and the damage. The class keeps no
 * data of its own: running measurements lie in GamePlayDataManager under an empty PlayerRef, and
 * results under the real player. It listens only while the component is enabled.
 */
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

// Records the course of a match for missions: who has won and after how many seconds, the final places of all
// players, and the damage.
class MatchRecords final : public Component, Listener<GamePhaseChangedEvent> {
    using enum MissionType;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }

    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase == GamePhase::Running) StartMeasuringTimes();
        // POTG ends a round as well as the match, so both wins are recorded then.
        if (event.Phase == GamePhase::RoundResult || event.Phase == GamePhase::POTG) RecordWin(RoundWin);
        if (event.Phase == GamePhase::POTG) RecordWin(GameWin);
        if (event.Phase != GamePhase::GameResult) return;
        RecordPlaces();  // even if nobody has won
        RecordDamage();
    }

    static int SecondsSinceStart() { return int(Time().SinceStart()); }

    // Starts to measure the times that RecordWin records. The winner isn't known yet, so the measurements
    // have an empty PlayerRef.
    static void StartMeasuringTimes() {
        GamePlayDataManager& records = GamePlayDataManager::Instance();
        // RoundWin starts again in each round, GameWin only in the first, so that it spans the
        // match: rounds that start at 30 and 100, with the end at 160, give 60 seconds for the
        // last RoundWin and 130 for GameWin.
        records.Recording(PlayerRef(), RoundWin, MissionMeasureType::Time, SecondsSinceStart());
        if ((*OV::GamePhaseManager)->IsFirstRound())
            records.Recording(PlayerRef(), GameWin, MissionMeasureType::Time, SecondsSinceStart());
    }

    static void RecordWin(MissionType mission) {
        GamePlayDataManager& records = GamePlayDataManager::Instance();
        // Stopped before the winner is looked up, so that the measurement ends even if nobody has
        // won.
        const auto seconds =
            records.StopRecording(PlayerRef(), mission, MissionMeasureType::Time, SecondsSinceStart());
        const GameManager* match = GameManager::Instance->Get();
        const Participant* winner = match ? PlayerManager::Get(match->RoundWinningPlayer()) : nullptr;
        if (!winner) return;
        const std::map<MissionPropertyType, int> hero{{MissionPropertyType::Hero, winner->HeroID}};
        // A win gives two records, one with the seconds and one that counts it. If no measurement
        // was ever started, the seconds are recorded as 0.
        records.UpdateGamePlayData(
            winner->GetPlayerRef(), mission, {MissionMeasureType::Time, seconds.value_or(0), hero});
        records.UpdateGamePlayData(winner->GetPlayerRef(), mission, {MissionMeasureType::Count, 1, hero});
    }

    static void RecordPlaces() {
        const ModeType mode = GameModeManager::Instance().ModeType();
        int place = 0;
        // The place is the position in this list, counted from 1, so two players never share one.
        for (const InactivePlayer& player : PlayerManager::RankOrderedPlayers(mode)) {
            ++place;
            const std::map<MissionPropertyType, int> properties{
                {MissionPropertyType::MatchType, int(GameManager::Room().MatchType)},
                {MissionPropertyType::Hero, player.HeroID}, {MissionPropertyType::Rank, place}};
            GamePlayDataManager::Instance().UpdateGamePlayData(
                player.PlayerRef, MatchCount, {MissionMeasureType::Count, 1, properties});
        }
    }

    static void RecordDamage() {
        // The cast cuts off the fraction: 99.9 is recorded as 99. Players without damage get a
        // record too, with 0.
        const auto record = [](PlayerRef player, MissionType mission, float damage) {
            GamePlayDataManager::Instance().UpdateGamePlayData(
                player, mission, {MissionMeasureType::Damage, int(damage), {}});
        };
        for (const InactivePlayer& player : PlayerManager::TotalPlayers()) {
            record(player.PlayerRef, TotalDamageDealt, player.PlayData.TotalDamageDealt);
            record(player.PlayerRef, TotalDamageTaken, player.PlayData.TotalDamageTaken);
        }
    }
};
REGISTER_COMPONENT(MatchRecords)

}  // namespace Orvanta
