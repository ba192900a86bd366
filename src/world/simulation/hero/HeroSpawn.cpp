#include "agents/bots/BotController.h"
#include "animation/Animator.h"
#include "collision/Collider.h"
#include "data/heroes/HeroData.h"
#include "data/skills/SkillLevelData.h"
#include "events/UncaughtError.h"
#include "foundations/Parameters.h"
#include "interfaces/Controls.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/ranking/CheckPointManager.h"
#include "match/spawning/HeroRespawn.h"
#include "network/NetworkAnimator.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/actor/ObjectMovement.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/hero/OVHeroStatsStorage.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsManager.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

void OVHeroController::OnCreated() {
    Agent::OnCreated();
    _collider = Object().GetInChildren<Collider>();
    _ovObject = Object().GetInChildren<OVObject>();
    _objectMovement = _ovObject->FindAbility<ObjectMovement>();
    _wireAbility = _ovObject->FindAbility<WireAbility>();
    _nma = Object().GetInChildren<NetworkAnimator>();
    _animator = _nma->GetAnimator();
    _animator->UnscaledTime = true;
}

void OVHeroController::OnDisabled() {
    if (_emojiUI) _emojiUI->Clear();
    if (OnDisableAction) OnDisableAction();
}

void OVHeroController::UpdateData() {
    SetStats(StatsManager::MakeStats<OVHeroStatsStorage>(GetPlayerRef(), int(DataID), Level));
    _ovObject->InitData(DataID);
    const HeroData* hero = DataManager::GetHero(DataID);
    const Json* skill = hero ? DataManager::GetSkillLevelData(hero->SkillId, Level) : nullptr;
    _useSkillAfterUseItem = skill && GetBool(*skill, "use_skill_after_use_item");
}

void OVHeroController::Spawned() {
    Agent::Spawned();
    OnDamageAction = {};
    LoadHero();
    _botController = Object().Get<BotController>();
    ResetBoosts();
    Listener<FeverTimeEvent>::StartListening();
    AgentManager::AddAgent(*this);
    TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    GameModeManager::Instance().ProcessHeroSpawn(GetPlayerRef());

    if (HasInputAuthority()) BecomeLocalRunner();
    Inputs.Edit()->ResetActions(Runner().Tick());  // earlier presses don't count
    if (HasStateAuthority()) InitializeRaceState();
    ResetMovement();
    ActiveAnimator = true;  // runs the animations
    CurrentHp = Stats().GetValue(StatType::MaxHp);
    EndVisualEffects();
    DistinguishOwnRunner();
}

void OVHeroController::LoadHero() {
    _ovObject->PlayerID = ToText(GetPlayerRef());
    const Participant* player = PlayerManager::Get(GetPlayerRef());
    Level = player ? player->HeroLevel : 1;
    UpdateData();
    ItemCoolDownTimer = {};
    ParryGauge = Stats().GetValue(StatType::ParryInitialGauge);
    Object().SetLayer("Player");
    _ovObject->Object().SetLayer("Player");
}

void OVHeroController::BecomeLocalRunner() {
    *Local = this;
    Listener<HitActionEvent>::StartListening();
    SpectatorUIEvent::Trigger(SpectatorUIEvent::E::Off);
    if (const Participant* player = PlayerManager::Get(GetPlayerRef()))
        SuperCoinEvent::Trigger(player->SuperCoin);
}

// Stops the runner. The auto-run will start in the direction that the runner faces.
void OVHeroController::ResetMovement() {
    _cc->Reset();
    const float facing = Object().Forward().x;
    float runDirection = 0;
    if (facing > 0) runDirection = 1;
    if (facing < 0) runDirection = -1;
    _cc->Fields.AutoRunDirection = {runDirection, 0};
}

void OVHeroController::InitializeRaceState() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    const bool isOutsideRace = scene == SceneType::GAME_LOBBY || scene == SceneType::TEST_ROOM;
    const bool isRaceRunning = OV::CurrentPhase() == GamePhase::Running;
    Controllable = isOutsideRace || isRaceRunning;  // otherwise, RunningPhase enables the controls later
    constexpr int noCheckPoint = -1;
    const CheckPointManager* checkPoints = CheckPointManager::Instance->Get();
    CheckPointIndex =
        checkPoints ? checkPoints->GetClosestCheckPointIndex(Object().Position()) : noCheckPoint;
    TotalCheckPointIndex = 0;  // the score for the checkpoints that the runner has reached
    Rank = 0;
    if (Participant* player = PlayerManager::Get(GetPlayerRef())) player->DeathTime = 0;
}

// Resets the clock if a player who runs alone starts the map from the beginning.
static void ResetClockOfSoloRun(const Participant* player) {
    const bool startsAgain = !player || player->IsHardReset;
    if (startsAgain && PlayerManager::ActivePlayerCount() == 1)
        RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::SetTimer, /*time=*/0);
}

// Called when a runner has died. If this leaves two runners in the mode Main, starts fever time, which makes
// them faster.
static void StartFeverTimeForLastTwo() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    const bool areTwoRunnersLeft = AgentManager::AllAgents().size() == 2;
    if (mode == ModeType::Main && areTwoRunnersLeft) FeverTimeEvent::Trigger(FeverTimeEvent::E::On);
}

void OVHeroController::Despawned() {
    Agent::Despawned();
    OnDamageAction = {};
    SaveLastPositionAndRank();
    const bool isDead = State == NetState::Dead;
    try {
        if (isDead) ShowDeathAndRewardOthers();
    } catch (...) {  // the runner must be removed from the match in any case
        LogUncaught("a runner's death");
    }
    RemoveFromMatch();
    const Participant* player = PlayerManager::Get(GetPlayerRef());
    if (player && player == PlayerManager::Local()) CloseRunnerDisplays();
    ResetClockOfSoloRun(player);
    if (isDead) {
        StartFeverTimeForLastTwo();
        RespawnIfModeAllows();
    }
    TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdateByLife);
}

void OVHeroController::RemoveFromMatch() {
    Listener<FeverTimeEvent>::StopListening();
    ShardBoostOff();
    AgentManager::RemoveAgent(*this);
    SkillManager::Remove(_ovObject->PlayerID);
    // Mark the player as out in the bar at the top of the screen, until the player's next runner spawns. This
    // also happens if the runner is still alive, for example when a round is over.
    RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Die, GetPlayerRef());
    _jumpAttackTime.clear();
    _npcRampAttackTime.clear();
}

// In a battle run, the last positions and ranks decide where the next round starts, and in which order the
// runners stand there.
void OVHeroController::SaveLastPositionAndRank() const {
    Participant* player = PlayerManager::Get(GetPlayerRef());
    // In the phase Loading, this is a runner of the waiting room. Its position and rank don't matter for the
    // race.
    if (!player || !HasStateAuthority() || OV::CurrentPhase() == GamePhase::Loading) return;
    player->LastRank = Rank;
    player->LastPosition = Object().Position();
}

// Called when the runner has died.
void OVHeroController::RespawnIfModeAllows() const {
    constexpr float secondsUntilRespawn = 1;
    if (RunnersRespawn(GameModeManager::Instance().ModeType()))
        DelayRespawned(GetPlayerRef(), secondsUntilRespawn);
}

// Called when the local player's runner is despawned. Removes its displays from the screen. If the player
// can't run any more in this round, also hides the controls and lets the player watch the others.
void OVHeroController::CloseRunnerDisplays() {
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::HideAll);
    ItemUIEvent::TriggerOff();
    Listener<HitActionEvent>::StopListening();
    const ModeType mode = GameModeManager::Instance().ModeType();
    if (RunnersRespawn(mode)) return;  // the player's next runner follows soon
    // Off hides nothing. It only allows the next hit to be shown at once.
    HitActionEvent::Trigger(HitActionEvent::E::Off, GetPlayerRef());
    const GamePhase phase = OV::CurrentPhase();
    // In the phase Countdown, CountdownPhase shows or hides the controls.
    if (!GameSceneManager::IsEditorScene() && phase != GamePhase::Countdown) Controls->Hide();
    if (phase != GamePhase::None && phase != GamePhase::GameResult)
        SpectatorUIEvent::Trigger(SpectatorUIEvent::E::Dead);
}

}  // namespace Orvanta
