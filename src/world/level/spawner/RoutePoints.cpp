#include "agents/bots/BotTriggerData.h"
#include "collision/Collider.h"
#include "foundations/DebugPrint.h"
#include "level/spawner/LevelSpawner.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/GameModeManager.h"
#include "match/camera/CameraManager.h"
#include "match/ranking/CheckPoint.h"
#include "match/ranking/CheckPointManager.h"
#include "objects/GameObject.h"
#include "tasks/Waits.h"

// The steps of LevelSpawner that place checkpoints, decorations, spawn points and bot triggers.

namespace Orvanta {

Task<> LevelSpawner::SpawnCheckPoint(const UserLevelData& levelData) {
    if (levelData.CheckPointSaves.empty()) co_return;
    const InteractionData* entry = Theme().Find(InteractionType::CheckPoint);
    if (!entry || !entry->PrefabReference)
        throw std::runtime_error("The theme has no template for checkpoints");
    GameObject& pool = CreatePool(_checkpointPool, "CheckpointPool");
    std::vector<GameObject*> checkPoints;
    for (const UserCheckPointSave& save : levelData.CheckPointSaves) {
        // Create calls moveToCell while the copy still has the position from the template. This position is
        // meant as an offset from the center of the checkpoint.
        const auto moveToCell = [&](GameObject& copy) {
            const Vector3 offsetInTemplate = copy.LocalPosition();
            copy.SetPosition(GetCheckPointCenter(save.Grid) + offsetInTemplate);
        };
        GameObject& object = entry->PrefabReference->Create(&pool, moveToCell);
        const float size = float(save.CheckPointSize);
        CheckPoint& checkPoint = object.GetOrAdd<CheckPoint>();
        checkPoint.Index = int(checkPoints.size());
        checkPoint.ColliderSize = {size, size, size};
        checkPoints.push_back(&object);
    }
    if (CheckPointManager* manager = CheckPointManager::Instance->Get()) manager->SetCheckPoints(checkPoints);
    _spawnPoint->SetPosition(checkPoints.front()->Position());  // used if there is no other spawn point
}

Task<> LevelSpawner::SpawnDecoration(const UserLevelData& levelData) {
    GameObject& pool = CreatePool(_decorationPool, "DecorationPool");
    for (const DecorationSave& save : levelData.DecorationSaves) {
        const DecorationData* entry = Theme().FindDecoration(save.ID);
        if (!entry || !entry->PrefabReference) {
            DebugPrint::LogWarning("LevelSpawner", "The theme has no decoration {0}.", save.ID);
            continue;
        }
        entry->PrefabReference->Create(
            GetCellCenter(save.Grid, entry->Size), Quaternion::About({0, 0, 1}, save.Angle), &pool);
    }
    co_return;
}

// Creates a spawn point with a child object for each place where a runner can start.
static void CreateSpawnPoint(const UserSpawnPointSave& save, Vector3 position, GameObject& pool) {
    GameObject& object = GameObject::Create("SpawnPoint", &pool);
    object.SetPosition(position);
    OVSpawnPoint& spawnPoint = object.Add<OVSpawnPoint>();
    const float facing = save.Direction == SpawnPointDirection::Left ? -1 : 1;
    for (const std::optional<Grid>& subPoint : save.SubPoints) {
        constexpr Grid atSpawnPoint{0, 0};  // for places to which the map gives no offset
        const Grid offset = subPoint.value_or(atSpawnPoint);
        GameObject& place = GameObject::Create("ChildPoint", &object);
        place.SetLocalPosition({facing * float(offset.X), float(offset.Y)});
        place.SetRotation(Quaternion::Look({facing, 0}));
        spawnPoint.ChildPoints.push_back(&place);
    }
}

Task<> LevelSpawner::SpawnSpawnPoint(const UserLevelData& levelData) {
    GameObject& pool = CreatePool(_spawnPointPool, "SpawnPointPool");
    for (const UserSpawnPointSave& save : levelData.SpawnPointSaves)
        CreateSpawnPoint(save, GetSpawnPointCenter(save.Grid), pool);
    if (!pool.Children().empty()) _startingPoint = pool.Children().front();
    // In a crown chase, the players start at different spawn points, so the camera doesn't move to one.
    const bool allStartTogether = GameModeManager::Instance().ModeType() != ModeType::CrownChaser;
    CameraManager* camera = CameraManager::Instance->Get();
    if (camera && _startingPoint && allStartTogether) camera->SetSpawnPoint(_startingPoint->Position());
    co_await NextFrame();  // lets the loading screen update
}

Task<> LevelSpawner::SpawnBotTrigger(const UserLevelData& levelData) {
    GameObject& pool = CreatePool(_botTriggerPool, "BotTriggerPool");
    for (const UserBotTriggerSave& save : levelData.BotTriggerSaves) {
        GameObject& object = GameObject::Create("BotTrigger", &pool);
        object.SetTag(save.GetTagName());
        object.SetLayer("TriggerBlock");
        object.SetPosition(GetBotTriggerCenter(save.Grid));
        BotTriggerData& data = object.Add<BotTriggerData>();
        data.Probability = save.Probability;
        data.BotDifficultyType = save.BotDifficultyType;
        data.Cooldown = save.Cooldown;
        data.Delay = save.Delay;
        data.DelayRandomSize = save.DelayRandomSize;
        object.Add<BoxCollider>().SetTrigger(true);
    }
    co_await NextFrame();  // lets the loading screen update
}

}  // namespace Orvanta
