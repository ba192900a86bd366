#include "scenes/LevelSpawnableSceneBase.h"

#include <array>
#include <chrono>

#include "data/buffs/BuffData.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "foundations/DebugPrint.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/MapUtils.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "match/pools/LoadEffect.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Loads the map of a room. Official maps ship with the game, and other maps are downloaded.
Task<UserLevelData> LoadMap(NetworkRoomInfo room) {
    const std::string creator = room.MapCreatorId, name = room.MapName;
    if (name.empty()) throw std::runtime_error("Can't load the map: the room has no map name");
    const std::string path = MapUtils::MapLocalPath(creator, name);  // without the extension
    const std::string extension = "lm";
    if (!room.IsOfficial()) {
        const MapUtils::RemotePath remote = MapUtils::MapRemotePath(creator, name, room.PreferCdn);
        const CancelToken neverCancelled;
        const Task<std::string> download =
            MapUtils::DownloadMap(remote.Address, path, extension, neverCancelled, remote.UseCdn);
        co_await download;  // downloads nothing if the local file is up to date
    }
    const Task<UserLevelData> level = MapUtils::LoadLocalMapFile(path + "." + extension);
    co_return co_await level;
}

void LoadEffects(const std::vector<int>& effectIds) {
    for (const int effectId : effectIds) LoadEffect(effectId);
}

// Loads the effects of all items that runners can get in this mode.
void LoadItemEffects() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    if (HasGoal(mode)) {
        for (const int itemId : DataManager::GameConfig->GoalModeItemList)
            LoadEffects(DataManager::Items[itemId].EffectIds);
    } else {
        for (const auto& [itemId, item] : DataManager::Items) LoadEffects(item.EffectIds);
    }
}

// Loads the effects of the participants' skills, including all skills of a combo.
void LoadHeroEffects() {
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        const HeroData* hero = DataManager::GetHero(player->HeroID);
        const SkillData* skill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
        for (; skill; skill = DataManager::Skills.Find(skill->NextId)) LoadEffects(skill->EffectIds);
    }
}

void LoadBuffEffects() {
    IEffectPoolManager* pool = OV::EffectPoolManager->Get();
    if (!pool) return;
    for (const auto& [id, buff] : DataManager::Buffs)
        if (buff.HasEffectTemplate()) pool->MakePool(buff.BuffEffectPath);
}

// Logs how long each step of loading a level has taken.
class Stopwatch {
public:
    void Log(const char* step) {
        const auto now = std::chrono::steady_clock::now();
        const std::chrono::duration<double, std::milli> duration = now - _stepStart;
        _stepStart = now;
        DebugPrint::Log("Loading", "{0}: {1:F0}ms", step, duration.count());
    }

private:
    std::chrono::steady_clock::time_point _stepStart = std::chrono::steady_clock::now();
};

struct EffectStep {
    const char* Name;  // for the log
    void (*Load)();
};
constexpr std::array EffectSteps{EffectStep{"Effects of items", LoadItemEffects},
    EffectStep{"Effects of heroes", LoadHeroEffects}, EffectStep{"Effects of buffs", LoadBuffEffects}};

}  // namespace

NetworkRoomInfo LevelSpawnableSceneBase::Map() const {
    return GameManager::Room();
}

Task<UserLevelData> LevelSpawnableSceneBase::LoadLevelData() const {
    return LoadMap(Map());
}

// Loads the map, builds its level, and loads the effects. Runs each step in a frame of its own, so that the
// loading screen and the session are updated in between.
Routine LevelSpawnableSceneBase::Load() {
    Stopwatch watch;
    const Task<UserLevelData> map = LoadLevelData();
    co_await map;
    const UserLevelData& level = map.Result();
    watch.Log("Map");

    LevelSpawner& spawner = GameObject::Create("LevelSpawner").Add<LevelSpawner>();
    const Task<> theme = spawner.LoadThemeData(level);
    co_await theme;
    watch.Log("Loading Theme Data");

    size_t doneSteps = 0;
    const auto completeStep = [&](const char* name) {
        watch.Log(name);
        ++doneSteps;
        ShowProgress(doneSteps, LevelSpawner::Steps.size() + EffectSteps.size());
    };
    for (const LevelSpawner::Step& step : LevelSpawner::Steps) {
        const Task<> spawning = (spawner.*step.Spawn)(level);
        co_await spawning;
        completeStep(step.Name);
        co_await NextFrame();
    }
    for (const EffectStep& step : EffectSteps) {
        step.Load();
        completeStep(step.Name);
        co_await NextFrame();
    }
}

void LevelSpawnableSceneBase::SpawnRunners() {
    for (const Participant* player : PlayerManager::ActivePlayers()) OVHeroSpawnEvent::Trigger(*player);
}

void LevelSpawnableSceneBase::SpawnBots() {
    for (const Participant* player : PlayerManager::ActivePlayers())
        if (player->IsBot()) OVHeroSpawnEvent::Trigger(*player);
}

Routine LevelSpawnableSceneBase::SpawnLocalAgent() {
    const auto canRequestRunner = [] {
        const NetworkRunner* session = NetworkRunner::Current();
        return !session || !session->IsPlayer() || PlayerManager::Local();
    };
    co_await Until(canRequestRunner);
    if (auto* player = dynamic_cast<Player*>(PlayerManager::Local())) player->RPC_RequestSpawnHero();
}

}  // namespace Orvanta
