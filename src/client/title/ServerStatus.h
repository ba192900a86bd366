#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "tasks/Task.h"

namespace Orvanta {

// The status of a region's servers. The game loads it from the web before signing in.
struct ServerStatus {
    bool ServerOpen = false;
    bool ShowAnnouncement = false;
    std::string AnnouncementUrl;
    std::string AnnouncementMsg;
    std::set<std::string> AllowedVersions;
    std::string StorePageUrl;
    bool StorePageWithPlatform = false;

    static ServerStatus FromText(std::string_view json);  // throws if the text is invalid
};

// Returns the status of the selected region, or an empty value if the status can't be loaded. Home servers,
// and regions without content on the web, publish no status. In this case, the returned status says that the
// server is open and allows this version of the game.
Task<std::optional<ServerStatus>> LoadServerStatus();

// Loads the server's status, and shows its announcement. Returns whether the player can continue. If the
// player can't continue, a message says why. Then the game quits or, if there are several regions, lets the
// player choose another one.
Task<bool> CheckServerStatus();

}  // namespace Orvanta
