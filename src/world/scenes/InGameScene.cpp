#include "core/Clock.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/MapUtils.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "scenes/GameSceneBase.h"
#include "simulation/deck/DeckManager.h"

namespace Orvanta {

namespace {

// The game's own maps are here; others are fetched, unless they are the same as last time.
Task<UserLevelData> LoadMap(NetworkRoomInfo room) {
    const std::string creator = room.MapCreatorId, name = room.MapName;
    if (name.empty()) throw std::runtime_error("No map was set");
    const std::string local = MapUtils::MapLocalPath(creator, name);
    std::string file = local + ".lm";
    if (!room.IsOfficial()) {
        const MapUtils::RemotePath remote = MapUtils::MapRemotePath(creator, name, room.PreferCdn);
        const Task<std::string> download =
            MapUtils::DownloadMap(remote.Address, local, "lm", {}, remote.UseCdn);
        file = co_await download;
    }
    const Task<UserLevelData> level = MapUtils::LoadLocalMapFile(file);
    co_return co_await level;
}

// Where a match takes place.
class InGameScene final : public GameSceneBase {
    Task<> PreLoad() override {
        const Task<UserLevelData> level = LoadMap(GameManager::Room());
        _level = co_await level;
    }
    Task<> Load() override {
        LevelSpawner::Build(_level);
        return {};
    }
    void Init() override;
    void NetworkSpawnReady() override { GameModeManager::Instance().InGameSceneReady(); }
    void Release() override {
        _level = {};
        DeckManager::Instance().Clear();
    }

    UserLevelData _level;
};
const SceneKind inGame = SceneKind::Of<InGameScene>(SceneType::IN_GAME, "Level");

// Everybody asks for the runners; only the authority's spawner brings them.
void InGameScene::Init() {
    if (GameManager* match = GameManager::Instance->Get()) match->MatchStartTime = Time().UtcNow();
    for (const Participant* player : PlayerManager::ActivePlayers())
        OVHeroSpawnEvent::Trigger(
            OVHeroSpawnEvent::E::Spawn, player->HeroID, player->SkinID, player->GetPlayerRef());
}

}  // namespace
}  // namespace Orvanta
