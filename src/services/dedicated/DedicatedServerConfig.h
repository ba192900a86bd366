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

// Values of options, by the option's name. They have priority over the values on the command line.
inline PerGameInstance<std::map<std::string, std::string, std::less<>>> ArgsForced;

// Returns the value of an option, which is the argument after its name. `names` are alternative names of the
// same option. Returns nothing if the option is missing.
std::optional<std::string> TryGetArg(
    std::span<const std::string> arguments, std::initializer_list<std::string_view> names);
// Returns the names and values of all options that begin with the prefix. The names are returned without the
// prefix.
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
    std::string FrontendCert, FrontendAddress;  // always empty, because no option sets these fields
    std::string ServerType;
    bool BotsEnabled = false;
    bool DifficultyAsNickname = false;  // bots are named after their difficulty
    float EasyBotUntilMmr = 0, NormalBotUntilMmr = 0;
    // The name and the value of an option such as "-PmaxPlayers 4". Whole numbers are stored as int32_t.
    using SessionProperty = std::pair<std::string, std::variant<int32_t, std::string>>;
    std::vector<SessionProperty> SessionProperties;

    // Reads the options. Throws a std::invalid_argument that names the option if one is invalid.
    static DedicatedServerConfig Resolve(std::span<const std::string> arguments);
    std::string ToString() const;
};

}  // namespace Orvanta
