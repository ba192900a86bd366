#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "data/bots/BotTierConfig.h"
#include "match/NetworkRoomInfo.h"
#include "match/players/InactivePlayer.h"
#include "network/StartGame.h"
#include "tasks/Task.h"

namespace Orvanta {

struct CharacterSkinData;

// Describes a match that this peer should play. It comes from the program's options or from a screen of the
// game.
struct MatchChoice {
    std::string Map = "Harbour";          // an official map
    std::optional<NetworkRoomInfo> Room;  // used instead of Map, for example for maps from the backend
    std::optional<BotTierConfig> Bots;    // if empty, bots that are as good as the players
    std::string Hero;                     // the English name of a hero or skin; if empty, the account's hero
    int HeroLevel = 0;                    // 0 means the account's
    std::optional<uint64_t> Seed;         // the same seed results in the same match
    int HostPort = 0;                     // if set, others can join at this port
    // Returns a transport that already listens for clients, for example the transport of a party's host. If
    // this function is set, HostPort isn't used.
    std::function<std::unique_ptr<Transport>()> ListeningTransport;
    std::optional<int> ExpectedPlayers;  // number of players to wait for; if empty, anybody can join
    std::string Join;                    // address of the host, such as "192.168.0.7:7000"
    bool IsServer = false;               // with HostPort: this peer has no player of its own
    bool Autoplay = false;               // the player's runner is controlled like a bot
    Task<> Start;                        // the prepared match starts when this task is done
    std::optional<bool> FillWithBots;    // for missing players; if empty, only in HostJoin matches
    bool DifficultyAsNickname = false;   // bots are named after their difficulty

    // Reads the options for a match at the beginning of a program's arguments, and removes them from
    // `arguments`. Throws if an option is invalid.
    static MatchChoice TakeOptions(std::vector<std::string>& arguments);
    static constexpr const char* Options =
        "  --map NAME           race here, one race after the other\n"
        "  --mode MODE          or on any map for this mode, as CrownChaser\n"
        "  --hero NAME          as this runner, or in this skin\n"
        "  --seed N             with the same bots and the same luck each time\n"
        "  --autoplay           the game runs for you\n"
        "  --host PORT          up to 3 others can join the first race\n"
        "  --join ADDRESS:PORT  as they do\n";
};

// Returns the room for a match on an official map. The mode comes from the tables of maps. Throws if there is
// no such map.
NetworkRoomInfo RoomForMap(const std::string& map);
// Returns the skin with this name, or the default skin of the hero with this name. Names are English,
// whatever language the player has chosen. Throws if there is neither.
const CharacterSkinData& FindSkin(const std::string& heroOrSkinName);

// Thrown when the session ends before the match is over, because the player has left or the connection is
// lost.
struct SessionEnded : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Plays a whole match: enters the session, waits for the other players and runs all rounds. Returns all
// participants, the winner first. Throws if there is no result.
Task<std::vector<InactivePlayer>> PlayMatch(MatchChoice choice);
// Plays a whole match with an existing transport, which is null in single player. Ignores HostPort,
// ListeningTransport, Join and IsServer.
Task<std::vector<InactivePlayer>> PlayMatch(
    MatchChoice choice, SessionMode mode, std::unique_ptr<Transport> transport);

}  // namespace Orvanta
