#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/effects/EffectData.h"
#include "foundations/DebugPrint.h"
#include "level/objects/IInteractionObject.h"
#include "level/spawner/LevelSpawner.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"

namespace Orvanta {

// Effects are made when they are first shown. One that is made now, and waits in the pool, costs no frame then.
static void LoadEffects(const InteractionData& entry) {
    IEffectPoolManager* pool = OV::EffectPoolManager->Get();
    if (!pool) return;
    for (const std::string& path : entry.EffectPaths) pool->Get(path);
    for (const int id : entry.EffectIds)
        if (const EffectData* effect = DataManager::EffectData.Find(id)) pool->Get(effect->EffectPath);
}

template <class Save>
void LevelSpawner::InstantiateInteractionsOfType(InteractionType type, const std::vector<Save>& saves) {
    if (saves.empty()) return;
    const InteractionData* entry = Theme().Find(type);
    if (!entry || !entry->PrefabReference) {
        DebugPrint::LogWarning("LevelSpawner", "The theme has no {0}: {1} of the map are left out.",
            EnumName(type), saves.size());
        return;
    }
    LoadEffects(*entry);
    for (const Save& save : saves) {
        const Vector2Int cell = save.Grid;
        GameObject& object = entry->PrefabReference->Create(_interactionPool.Get(), [&](GameObject& copy) {
            const Core::IGridObject* sized = copy.Get<Core::IGridObject>();
            copy.SetPose(sized ? GetInteractionCenter(*sized, cell) : GetInteractionCenter(cell), {});
        });
        auto* reader = object.Get<IFromInteractionSave<Save>>();
        auto* placed = object.Get<IInteractionObject>();
        if (!reader || !placed)
            throw std::runtime_error(Format(
                "The theme's {0} can't be placed: its template needs a component for it", EnumName(type)));
        reader->SetUserData(save);
        placed->SetRunner(NetworkRunner::Current());
        if (!_interactionsByGrid.emplace(std::pair(cell.x, cell.y), &object).second)
            throw std::runtime_error(Format("The map has two objects on the cell {0}, {1}", cell.x, cell.y));
        placed->OnPlaced(*this, cell);
    }
}

// The order is the same on all peers: managers number what they get.
Task<> LevelSpawner::SpawnInteraction(const UserLevelData& levelData) {
    NewPool(_interactionPool, "InteractionPool");
    const auto spawn = [this](InteractionType type, const auto& saves) {
        InstantiateInteractionsOfType(type, saves);
    };
    using enum InteractionType;
    spawn(DeathBlock, levelData.DeathBlockSaves);
    spawn(ItemBox, levelData.ItemBoxSaves);
    spawn(ManaOrb, levelData.ManaOrbSaves);
    spawn(LifeOrb, levelData.LifeOrbSaves);
    spawn(BoxObstacle, levelData.BoxObstacleSaves);
    spawn(ProjectileShooter, levelData.ProjectileShooterSaves);
    spawn(TouchDropBlock, levelData.TouchDropBlockSaves);
    spawn(PushingBlock, levelData.PushingBlockSaves);
    spawn(SoundBlock, levelData.SoundBlockSaves);
    spawn(Switch, levelData.SwitchSaves);
    spawn(PressurePlate, levelData.PressurePlateSaves);
    spawn(PathBlocker, levelData.PathBlockerSaves);
    spawn(GoalArea, levelData.GoalAreaSaves);
    spawn(TeleportArea, levelData.TeleportAreaSaves);
    spawn(SmallBoostPad, levelData.SmallBoostPadSaves);
    spawn(BlinkingBlock, levelData.BlinkingBlockSaves);
    spawn(Windmill, levelData.WindmillSaves);
    spawn(JumpSpring, levelData.JumpSpringSaves);
    spawn(ConveyorBelt, levelData.ConveyorBeltSaves);
    spawn(OneWayPlatform, levelData.OneWayPlatformSaves);
    spawn(TriggerArea, levelData.TriggerAreaSaves);
    spawn(MovingPlatform, levelData.MovingPlatformSaves);
    spawn(TutorialTrigger, levelData.TutorialTriggerSaves);
    spawn(Laser, levelData.LaserSaves);
    spawn(Npc, levelData.NpcSaves);
    spawn(SavePoint, levelData.SavePointSaves);
    spawn(ColorBlock, levelData.ColorBlockSaves);
    spawn(TextBoxBlock, levelData.TextBoxBlockSaves);
    spawn(DonutBlock, levelData.DonutBlockSaves);
    spawn(SuperCoin, levelData.SuperCoinSaves);
    spawn(AstraShard, levelData.AstraShardSaves);
    spawn(TwoStateBlock, levelData.TwoStateBlockSaves);
    spawn(TwoStateSwitch, levelData.TwoStateSwitchSaves);
    spawn(Waygate, levelData.WaygateSaves);
    spawn(WaygateKey, levelData.WaygateKeySaves);
    spawn(DamageBlock, levelData.DamageBlockSaves);
    spawn(PassingTurret, levelData.PassingTurretSaves);
    spawn(Rail, levelData.InteractionRailSaves);
    co_return;
}

}  // namespace Orvanta
