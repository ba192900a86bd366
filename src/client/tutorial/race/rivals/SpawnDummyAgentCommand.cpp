/*
 * Puts a bot into the match and gives it a body near the player's runner. The launcher first
 * receives the bot's data, then the hero spawner creates the runner under the same PlayerRef. A
 * temporary anchor object carries the place from the SpawnTarget to the spawner. The spawner's
 * callback removes the anchor, prepares the dummy and completes the command.
 */
#include "agents/bots/BotDataGenerator.h"
#include "data/heroes/HeroData.h"
#include "data/tables/RowKey.h"
#include "foundations/DebugPrint.h"
#include "match/launch/GameLauncher.h"
#include "match/spawning/OVHeroSpawner.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"
#include "tutorial/race/rivals/SpawnTarget.h"

namespace Orvanta {

struct TutorialAgentSpawnData {
    RowKey<DataManager::Heroes> HeroId{1};
    int SkinId = 0, HeroLevel = 1;
    std::map<StatType, float> OverrideStats;
    TEMPLATE_FIELDS(HeroId, SkinId, HeroLevel, OverrideStats)
};

// Spawns a runner that stands still, so that the player can knock it out.
class SpawnDummyAgentCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        const NetworkRunner* session = NetworkRunner::Current();
        const OVHeroController* runner = OVHeroController::Local->Get();
        const HeroData* hero = DataManager::GetHero(_spawnData.HeroId);
        if (!hero)
            DebugPrint::LogError(
                "SpawnDummyAgentCommand", "Could not find runner data for {0}", _spawnData.HeroId.Value);
        // Only the server spawns the dummy, and the player's runner must exist because the target
        // derives the place from it.
        if (session && session->IsServer() && runner && hero) SpawnDummyPlayer(*runner, *hero);
    }

    void SpawnDummyPlayer(const OVHeroController& runner, const HeroData& hero) {
        const PlayerRef dummyRef = DummyPlayer();
        // The span holds just one PlayerRef, so this asks for a single bot. Its generated data is
        // the base, and the fields set below replace the parts that the tutorial determines.
        const std::vector<BotData> bots =
            BotDataGenerator::Instance().Get(TierType::Novice, PlayerAverages(), {&dummyRef, 1});
        BotData dummy = bots.front();
        dummy.PlayerName = hero.FullName();
        dummy.HeroId = _spawnData.HeroId;
        dummy.SkinId = _spawnData.SkinId;
        dummy.HeroLevel = _spawnData.HeroLevel;
        dummy.OverrideStats = _spawnData.OverrideStats;
        // The overrides must be complete before this call, since the launcher gets the data here.
        GameLauncher::Instance().SpawnBot(dummy);

        // The dummy gets the position and the rotation of this object, which is destroyed afterwards.
        GameObject& anchor = GameObject::Create("Anchor", &Object());
        anchor.SetPosition(_target->GetTargetPosition(runner.Object().Position()));
        anchor.SetRotation(_target->GetTargetRotation(runner.Object().Rotation()));
        // The callback may run after this method has returned, so it holds Refs and checks both.
        // The anchor is removed even if the command no longer exists.
        const auto onSpawned = [command = Ref(this), usedAnchor = Ref(&anchor)](NetworkObject& spawned) {
            if (usedAnchor) usedAnchor->Destroy();
            if (command) command->OnDummyAgentSpawned(*spawned.Object().Get<OVHeroController>());
        };
        // The loaded scenes must contain at least one OVHeroSpawner, because `front()` needs an
        // element.
        LoadedScenes().GetAll<OVHeroSpawner>().front()->SpawnHero(
            dummy.HeroId, dummy.SkinId, dummyRef, &anchor, onSpawned);
    }
    void OnDummyAgentSpawned(OVHeroController& dummy) {
        dummy.CurrentHp = dummy.Stats().GetValue(StatType::MaxHp);
        dummy.Controllable = false;
        // Completes only now that the dummy exists. AwaitDummyAgentDeadCommand takes a missing
        // agent for a defeated one, so it would end at once if it ran earlier.
        SetIsCompleted(true);
    }

    Ref<SpawnTarget> _target;
    TutorialAgentSpawnData _spawnData;
    TEMPLATE_FIELDS(_target, _spawnData)
};
REGISTER_COMPONENT(SpawnDummyAgentCommand)

}  // namespace Orvanta
