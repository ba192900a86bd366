/*
 * Sets up a match for tests without lobby or loading screens. The constructor loads the data on
 * all peers, joins them, builds the level everywhere and then lets the host spawn the managers and
 * the bots. Each step relies on the one before, so their order matters.
 */
#include "match/TestMatch.h"

#include "assets/Assets.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "level/drawing/MapCompiler.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/MapUtils.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

TestMatch::TestMatch(const Setup& setup)
    : _session(setup.Clients, setup.Quality, InputFormat::Of(&GameplayInput::Validate)) {
    _session.OnAll([&] {
        DataManager::Load();
        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    });
    _session.Join();
    // All peers need the level before the host spawns anything, so that what arrives finds its
    // ground and the scene's network objects are registered.
    _session.OnAll([&] { LoadLevel(setup); });
    OnHost([&] {
        // The managers come before the bots, so that they exist when AddBot triggers the spawn
        // event.
        for (const char* manager : {"game_manager", "game_phase_manager", "team_manager", "hero_spawner"})
            _session.Host().Spawn(std::string("templates/") + manager);
        for (int i = 0; i < setup.Bots; ++i) AddBot(BotRef(i), setup.PrepareBot);
    });
    RunSeconds(0.5f);
}

void TestMatch::LoadLevel(const Setup& setup) {
    Scene& scene = LoadedScenes().Load("Level", *Assets().Load<SceneContent>("scenes/Level"));
    LoadedScenes().SetActive(scene);
    NetworkRunner& runner = *NetworkRunner::Current();
    runner.SceneLoadStart();
    // Includes inactive objects, so that an object that is switched on later is known to the
    // session as well.
    runner.RegisterSceneObjects(scene, scene.GetAll<NetworkObject>(Inactive::Include));
    runner.SceneLoadDone();
    if (!setup.Drawing.empty()) {
        LevelSpawner::Build(CompileMap(Drawing("test.txt", setup.Drawing)));
        return;
    }
    const std::string map = MapUtils::MapLocalPath("Orvanta", setup.Map);
    LevelSpawner::Build(MapUtils::LoadLocalMapFile(map + ".lm").Result());
}

void TestMatch::AddBot(PlayerRef player, const std::function<void(Bot&)>& prepare) {
    // Spreads the bots over the first four heroes, of which there must be that many. The ids start
    // at 10, so bot 0 gets hero 10 % 4 = 2, bot 1 gets 3 and bot 2 gets 0.
    const HeroData& hero = *std::next(DataManager::AllHeroes().begin(), player.Id() % 4);
    NetworkRunner& runner = _session.Host();
    runner.SetPlayerObject(player, runner.Spawn("templates/bot", {}, {}, player, [&](NetworkObject& object) {
        Bot& bot = *object.Object().Get<Bot>();
        bot.HeroID = hero.ID;
        bot.HeroLevel = 1;
        bot.Accuracy = 1;
        // Runs last, so that a test can override the values above. The event below still names the
        // hero chosen here.
        if (prepare) prepare(bot);
    }));
    OVHeroSpawnEvent::Trigger(OVHeroSpawnEvent::E::Spawn, hero.ID, hero.DefaultSkin, player);
}

void TestMatch::EnterPhase(GamePhase phase) {
    OnHost([&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
    // Six ticks for the new phase to take effect and reach the clients.
    RunSeconds(0.1f);
}

}  // namespace Orvanta
