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

// The match to play, by a program's options or from a screen.
struct MatchChoice {
    std::string Map = "Harbour";
    std::optional<NetworkRoomInfo> Room;               // instead of the map: what the backend offers
    std::optional<BotTierConfig> Bots;                 // instead of those that suit the player
    std::string Hero;                                  // or a skin of his; empty: as the account says
    int HeroLevel = 0;                                 // 0: as the account says
    std::optional<uint64_t> Seed;                      // the same one gives the same match
    int HostPort = 0;                                  // others can join here
    std::function<std::unique_ptr<Transport>()> Line;  // or here: it has been open before
    std::optional<int> People;          // who have been asked to come; without, whoever likes to
    std::string Join;                   // "192.168.0.7:7000"
    bool IsServer = false;              // nobody sits here
    bool Autoplay = false;              // the player's runner is led like a bot
    Task<> Start;                       // all is made ready, but it begins only when this is done
    std::optional<bool> FillsUp;        // with bots; else as the kind of match wants it
    bool DifficultyAsNickname = false;  // bots are called by how good they are

    // Reads and removes its options at the beginning of a program's arguments.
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

// As the tables offer the official map. An error says which ones there are.
NetworkRoomInfo AllowedMove(const std::string& map);
// The same for a hero as he is, or for a skin. In English, whatever the player reads.
const CharacterSkinData& RunnerNamed(const std::string& wanted);

// The player has left the match, or lost it.
struct SessionEnded : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A whole match: into the session, with bots on the free places, and through its rounds. The answer has all who took part,
// the winner first. An error says why there is no result.
Task<std::vector<InactivePlayer>> PlayMatch(MatchChoice choice);
// The same over a line that is there already.
Task<std::vector<InactivePlayer>> PlayMatch(
    MatchChoice choice, SessionMode mode, std::unique_ptr<Transport> link);

}  // namespace Orvanta
