#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/GameInstance.h"
#include "data/regions/StageInfo.h"

namespace Orvanta {

namespace CommandLineUtils {

using Arguments = std::vector<std::string>;

inline constexpr std::string_view SERVER_ID_ARG_NAME = "-server-id";
inline constexpr std::string_view HOST_ID_ARG_NAME = "-host-id";
inline constexpr std::string_view ORCHESTRATOR_ARG_NAME = "-orchestrator-address";

// Values by option name that replace those on the command line.
inline const PerGame<std::map<std::string, std::string, std::less<>>> ArgsForced;

// Returns the argument after the first one that has one of these names, and nothing if there is none.
std::optional<std::string> TryGetArg(
    std::span<const std::string> arguments, std::initializer_list<std::string_view> names);
// Returns all options that begin with the prefix: their names without it, and the arguments after them.
std::vector<std::pair<std::string, std::string>> GetArgumentList(
    std::span<const std::string> arguments, std::string_view prefix);

}  // namespace CommandLineUtils

// The command-line options of a game server, such as "-region us -enable-bots true".
struct DedicatedServerConfig {
    bool Verbose = false;
    std::string SessionName;
    StageType Stage = StageType::Prod;
    std::string Region;
    std::string MapCreatorId, MapName;
    std::string OrchestratorAddress, OrchestratorCert;
    std::string FrontendCert, FrontendAddress;  // no option sets them
    std::string ServerType;
    bool BotsEnabled = false;
    bool DifficultyAsNickname = false;
    float EasyBotUntilMmr = 0, NormalBotUntilMmr = 0;
    // From options such as "-PmaxPlayers 4". Whole numbers are stored as int32_t.
    std::vector<std::pair<std::string, std::variant<int32_t, std::string>>> SessionProperties;

    // Throws std::invalid_argument, which names the invalid option.
    static DedicatedServerConfig Resolve(std::span<const std::string> arguments);
    std::string ToString() const;
};

}  // namespace Orvanta
