#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "tasks/Task.h"

namespace Orvanta {

// What the makers say before anybody signs in. Each region has a document of its own on the web; a game that keeps its accounts
// itself is always open.
struct ServerStatus {
    bool ServerOpen = false;
    bool ShowAnnouncement = false;
    std::string AnnouncementUrl;
    std::string AnnouncementMsg;
    std::set<std::string> AllowedVersions;
    std::string StorePageUrl;
    bool StorePageWithPlatform = false;

    static ServerStatus FromText(std::string_view json);  // throws if it isn't one
};

// None if it can't be had.
Task<std::optional<ServerStatus>> LoadServerStatus();

// Whether the player may go on. Else they have been told why not, and that ends the game.
Task<bool> PassServerGate();

}  // namespace Orvanta
