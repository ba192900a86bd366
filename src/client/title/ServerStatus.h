#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "tasks/Task.h"

namespace Orvanta {

// The status of a region's servers. Each region has a document with it on the web, which the game reads
// before signing in.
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

// Returns the status of the selected region, or an empty value if it can't be loaded. Home servers, and
// regions without content on the web, are always open.
Task<std::optional<ServerStatus>> LoadServerStatus();

// Returns whether the player can continue. Otherwise a message has told the player why, or asks for an
// update, and closing it quits the game.
Task<bool> PassServerGate();

}  // namespace Orvanta
