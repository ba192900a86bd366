#include "race/QuickRace.h"

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/maps/ThemeData.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/MapUtils.h"
#include "match/camera/CameraManager.h"
#include "match/players/Player.h"
#include "match/spawning/OVHeroSpawner.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/input/GameplayInput.h"
#include "sound/AudioListener.h"

namespace Orvanta {

namespace {

const HeroData& HeroNamed(const std::string& name) {
    std::string names;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        if (Lower(hero.FullName()) == Lower(name)) return hero;
        names += Format(" '{0}'", hero.FullName());
    }
    throw std::runtime_error(Format("There is no hero '{0}', but{1}", name, names));
}

UserLevelData MapNamed(const std::string& name) {
    std::string names;
    for (const auto& [id, map] : DataManager::Maps) {
        if (Lower(map.MapName) == Lower(name))
            return MapUtils::LoadLocalMapFile(MapUtils::MapLocalPath(map.MapCreatorId, map.MapName) + ".lm")
                .Result();
        names += Format(" '{0}'", map.MapName);
    }
    throw std::runtime_error(Format("There is no map '{0}', but{1}", name, names));
}

}  // namespace

QuickRaceChoice QuickRaceChoice::TakeFrom(std::vector<std::string>& arguments) {
    QuickRaceChoice choice;
    while (arguments.size() > 1 && (arguments[0] == "--map" || arguments[0] == "--hero")) {
        (arguments[0] == "--map" ? choice.Map : choice.Hero) = arguments[1];
        arguments.erase(arguments.begin(), arguments.begin() + 2);
    }
    return choice;
}

QuickRace::QuickRace(const QuickRaceChoice& choice) {
    const HeroData& hero = HeroNamed(choice.Hero);
    const UserLevelData map = MapNamed(choice.Map);
    GameSceneManager::SetCurrentSceneType(SceneType::TEST_ROOM);

    GameObject& launcher = GameObject::Create("Launcher");
    KeepAcrossScenes(launcher);
    NetworkRunner& runner = launcher.Add<NetworkRunner>();
    StartGameArgs session;
    session.Mode = SessionMode::Single;
    session.PlayerCount = 1;
    session.Input = InputFormat::Of(&GameplayInput::Sanitize);
    runner.StartGame(std::move(session));

    GameObject& camera = Assets().Load<Template>("templates/race_camera")->Create();
    camera.Find("Eye")->Add<AudioListener>();
    CameraManager::Instance->Get()->SetPersonalCamera();
    LevelSpawner::Build(map);

    runner.Spawn("templates/game_phase_manager");
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
    runner.Spawn("templates/team_manager");
    runner.Spawn("templates/player", {}, {}, runner.LocalPlayer(), [&](NetworkObject& player) {
        player.Object().Get<Player>()->HeroID = hero.ID;
        player.Object().Get<Player>()->HeroLevel = 1;
    });
    runner.Spawn("templates/hero_spawner");
    OVHeroSpawnEvent::Trigger(OVHeroSpawnEvent::E::Spawn, hero.ID, hero.DefaultSkin, runner.LocalPlayer());
}

}  // namespace Orvanta
