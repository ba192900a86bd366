/*
 * Turns program arguments into a running match. TakeFrom reads the options; the constructor looks
 * up hero and map, starts a session as single player, client, host or server, and builds the
 * level. Only a runner that is the server then spawns the managers and opens the level. From then
 * on the runner's callbacks drive the match: Welcome gives a player who joins a player object and
 * a hero, and OnPlayerLeft removes both.
 */
#include "match/quick/QuickMatch.h"

#include <charconv>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/MapUtils.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/spawning/OVHeroSpawner.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/transport/EnetTransport.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

namespace {

// Returns the hero's place in AllHeroes, not its ID, because Welcome counts on from this place.
// Upper and lower case don't matter. The names passed on the way are collected for the error.
int HeroNamed(const std::string& name) {
    std::string names;
    int place = 0;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        if (Lower(hero.FullName()) == Lower(name)) return place;
        names += Format(" '{0}'", hero.FullName());
        ++place;
    }
    throw std::runtime_error(Format("There is no hero '{0}', but{1}", name, names));
}

// Any official map, also one that the tables don't offer yet.
UserLevelData MapNamed(const std::string& name) {
    const std::string folder = MapUtils::MapLocalPath(OfficialCreatorId);
    std::string names;
    for (const std::string& file : ListFiles(folder)) {
        if (!file.ends_with(".lm")) continue;
        const std::string map = file.substr(0, file.rfind('.'));
        if (Lower(map) == Lower(name)) return MapUtils::LoadLocalMapFile(PathIn(folder, file)).Result();
        names += Format(" '{0}'", map);
    }
    throw std::runtime_error(Format("There is no map '{0}', but{1}", name, names));
}

uint16_t PortFrom(std::string_view text) {
    uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    // "70000" doesn't fit into 16 bits, and "70a" leaves a rest after the number. "0" must fail
    // too, because a HostPort of 0 means that nobody can join.
    if (error != std::errc() || end != text.data() + text.size() || port == 0)
        throw std::runtime_error(Format("'{0}' is no port; use a number from 1 to 65535", text));
    return port;
}

std::unique_ptr<Transport> ConnectTo(const std::string& address) {
    const size_t colon = address.find(':');
    if (colon == address.npos)
        throw std::runtime_error(Format("'{0}' has no port; use something like localhost:7000", address));
    return EnetTransport::Connect(address.substr(0, colon), PortFrom(address.substr(colon + 1)));
}

}  // namespace

QuickMatchChoice QuickMatchChoice::TakeFrom(std::vector<std::string>& arguments) {
    QuickMatchChoice choice;
    // An option needs a value, so a single last argument is left alone. The first unknown option
    // ends the loop, and it and everything after it stay for the caller.
    while (arguments.size() > 1) {
        const std::string &option = arguments[0], &value = arguments[1];
        if (option == "--map")
            choice.Map = value;
        else if (option == "--hero")
            choice.Hero = value;
        else if (option == "--host")
            choice.HostPort = PortFrom(value);
        else if (option == "--join")
            choice.Join = value;
        else
            break;
        // `option` and `value` refer to elements of the vector, so they must not be used after
        // this.
        arguments.erase(arguments.begin(), arguments.begin() + 2);
    }
    return choice;
}

QuickMatch::QuickMatch(const QuickMatchChoice& choice, As as) : _firstHero(HeroNamed(choice.Hero)) {
    const UserLevelData map = MapNamed(choice.Map);
    GameSceneManager::SetCurrentSceneType(SceneType::TEST_ROOM);

    StartGameArgs session;
    session.Mode = SessionMode::Single;
    session.Input = InputFormat::Of(&GameplayInput::Sanitize);
    // If both are given, Join wins and HostPort is ignored.
    if (!choice.Join.empty()) {
        session.Mode = SessionMode::Client;
        session.Link = ConnectTo(choice.Join);
    } else if (choice.HostPort) {
        session.Mode = as == As::Server ? SessionMode::Server : SessionMode::Host;
        std::unique_ptr<EnetTransport> listener = EnetTransport::Listen(uint16_t(choice.HostPort));
        // Must be read before the listener is moved into the session.
        _port = listener->Port();
        session.Link = std::move(listener);
    }

    _launcher = &GameObject::Create("Launcher");
    KeepAcrossScenes(*_launcher);
    NetworkRunner& runner = _launcher->Add<NetworkRunner>();
    runner.AddCallbacks(*this);
    runner.StartGame(std::move(session));
    LevelSpawner::Build(map);
    // Clients build the map too, but leave the managers and the players to the server.
    if (!runner.IsServer()) return;

    runner.Spawn("templates/game_phase_manager");
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
    runner.Spawn("templates/team_manager");
    runner.Spawn("templates/hero_spawner");
    // If a player joined during StartGame, OnPlayerJoined did nothing because the level wasn't
    // open yet. The loop welcomes such players now.
    _isOpen = true;
    for (const PlayerRef player : runner.Players()) Welcome(runner, player);
}

QuickMatch::~QuickMatch() {
    // The launcher is kept across scenes and can outlive this object, so its runner must not keep
    // calling it.
    if (_launcher) _launcher->Get<NetworkRunner>()->RemoveCallbacks(*this);
}

void QuickMatch::OnPlayerJoined(NetworkRunner& runner, PlayerRef player) {
    if (_isOpen && runner.IsServer()) Welcome(runner, player);
}

void QuickMatch::Welcome(NetworkRunner& runner, PlayerRef player) const {
    // The remainder wraps around the end of the list: with 10 heroes, a first hero at 8 and a
    // player id of 3 give place 1.
    const size_t place = size_t(_firstHero + player.Id()) % DataManager::Heroes->Size();
    const HeroData& hero = *std::next(DataManager::AllHeroes().begin(), ptrdiff_t(place));
    NetworkObject* joined = runner.Spawn("templates/player", {}, {}, player, [&hero](NetworkObject& object) {
        object.Object().Get<Player>()->HeroID = hero.ID;
        object.Object().Get<Player>()->HeroLevel = 1;
    });
    // OnPlayerLeft finds the object through this link.
    runner.SetPlayerObject(player, joined);
    OVHeroSpawnEvent::Trigger(OVHeroSpawnEvent::E::Spawn, hero.ID, hero.DefaultSkin, player);
}

void QuickMatch::OnPlayerLeft(NetworkRunner& runner, PlayerRef player) {
    if (!runner.IsServer()) return;
    if (OVHeroController* agent = AgentManager::Get(player)) agent->DespawnObject();
    runner.Despawn(runner.PlayerObject(player));
}

void QuickMatch::OnConnectFailed(NetworkRunner&, ConnectFailure failure) {
    ConsoleLog(LogLevel::Error, failure == ConnectFailure::ServerFull
                                    ? "Server is full!"
                                    : Format("Can't join: {0}", ToText(failure)));
}

void QuickMatch::OnDisconnected(NetworkRunner&) {
    ConsoleLog("The host is gone");
}

}  // namespace Orvanta
