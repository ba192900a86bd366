#include "title/ServerStatus.h"

#include <nlohmann/json.hpp>

#include "account/OVServiceEndpointFactory.h"
#include "app/Desktop.h"
#include "core/GameInstance.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "hosted/StoreReview.h"
#include "loop/MainLoop.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/WebViewUI.h"
#include "settings/RegionsUI.h"
#include "tasks/TaskSource.h"
#include "tasks/Waits.h"
#include "title/AnnounceAndWait.h"
#include "web/WebRequest.h"

namespace Orvanta {

namespace {

Task<> ShowPageAndWait(std::string_view address) {
    const TaskSource<> closed;
    WebViewUI::Open(address, [closed] { closed.Complete(); });
    return closed;
}

void OpenStorePage(const ServerStatus& status) {
    OpenInBrowser(status.StorePageUrl + (status.StorePageWithPlatform ? "?platform=Linux" : ""));
}

// Opens the page from which players download the game. They can also rate the game there.
struct StorePage final : StoreReview {
    ServerStatus Status;
    bool IsAvailable() override { return !Status.StorePageUrl.empty(); }
    Task<> Request() override {
        OpenStorePage(Status);
        return {};
    }
};
PerGameInstance<StorePage> storePage;

// Lets players rate the game, if the status names a page for that.
void LetPlayersRateGame(const ServerStatus& status) {
    storePage->Status = status;
    Store.Plug(*storePage);
}

// Shows the message, which says why the player can't use this region. If there are several regions, lets the
// player choose another one, and returns whether the player can continue there. Otherwise quits the game.
Task<bool> TryOtherRegion(std::string message) {
    const Task<> messageClosed = AnnounceAndWait(message);
    co_await messageClosed;
    if (!RegionsUI::HasChoice()) {
        RequestQuit();
        co_return false;
    }
    RegionsUI::ClearSelection();
    const Task<> choice = RegionsUI::Decide();
    co_await choice;
    const Task<bool> checkOfOtherRegion = CheckServerStatus();
    co_return co_await checkOfOtherRegion;
}

// Shows the server's announcement until the player closes it. Returns false if there is none.
Task<bool> ShowAnnouncement(ServerStatus status) {
    const bool hasPage = !status.AnnouncementUrl.empty(), hasMessage = !status.AnnouncementMsg.empty();
    if (!status.ShowAnnouncement || (!hasPage && !hasMessage)) co_return false;
    Analytics::LogEvent(hasPage ? "ov_server_status_announcement_url" : "ov_server_status_announcement_msg");
    const Task<> closed =
        hasPage ? ShowPageAndWait(status.AnnouncementUrl) : AnnounceAndWait(status.AnnouncementMsg);
    co_await closed;
    co_return true;
}

// Returns whether players can use this version of the game.
bool CheckVersion(const ServerStatus& status) {
    const bool isAllowed = status.AllowedVersions.contains(Utils::GetAppVersion());
    Analytics::LogEvent(isAllowed ? "ov_server_status_launch" : "ov_server_status_client_update");
    return isAllowed;
}

// Tells the player that this version of the game is too old. Any answer opens the store page and quits the
// game.
void RequireUpdate(const ServerStatus& status) {
    const auto update = [status] {
        OpenStorePage(status);
        RequestQuit();
    };
    CommonDialogUI::Open(LocalizationManager::Get("server_outdated"), update, update);
}

}  // namespace

ServerStatus ServerStatus::FromText(std::string_view json) {
    const Json document = ParseJson(json, "server_status.json");
    if (!document.is_object()) throw std::runtime_error("server_status.json isn't a JSON object");
    ServerStatus status;
    // The names in the document may have any case.
    const auto read = [&document](std::string_view name, auto& field) {
        for (const auto& [key, value] : document.items())
            if (Lower(key) == Lower(name) && !value.is_null()) value.get_to(field);
    };
    read("ServerOpen", status.ServerOpen);
    read("ShowAnnouncement", status.ShowAnnouncement);
    read("AnnouncementUrl", status.AnnouncementUrl);
    read("AnnouncementMsg", status.AnnouncementMsg);
    read("AllowedVersions", status.AllowedVersions);
    read("StorePageUrl", status.StorePageUrl);
    read("StorePageWithPlatform", status.StorePageWithPlatform);
    return status;
}

Task<std::optional<ServerStatus>> LoadServerStatus() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    const bool usesHomeServer = !OVServiceEndpointFactory::HomeServer().empty();
    // The status is on the web server with the region's content.
    const bool hasStatusPage = !usesHomeServer && !region.RemoteAssetUrl.empty();
    if (!hasStatusPage)
        co_return ServerStatus{.ServerOpen = true, .AllowedVersions = {Utils::GetAppVersion()}};
    try {
        constexpr double timeout = 15;       // seconds for which a player may have to wait at the title
        const CancelSource requestLifetime;  // cancels the request when this coroutine ends
        const Task<WebResponse> page =
            Within(timeout, WebGet(region.ServerStatusUrl(), requestLifetime.Token()));
        const WebResponse response = co_await page;
        co_return ServerStatus::FromText(response.Body);
    } catch (const std::exception&) {
        LogCurrentException("Failed to load server status");
    }
    co_return std::nullopt;
}

Task<bool> CheckServerStatus() {
    Analytics::LogEvent("ov_server_status_check");
    const auto statusLoad = LoadServerStatus();
    const std::optional<ServerStatus> loadedStatus = co_await statusLoad;
    if (!loadedStatus) {
        Analytics::LogEvent("ov_server_status_fail");
        const Task<bool> otherRegion = TryOtherRegion(LocalizationManager::Get("server_status_unknown"));
        co_return co_await otherRegion;
    }
    const ServerStatus status = *loadedStatus;
    LetPlayersRateGame(status);  // on the page that the status names
    const Task<bool> announcement = ShowAnnouncement(status);
    const bool hadAnnouncement = co_await announcement;
    if (!status.ServerOpen) {
        // If there was an announcement, ShowAnnouncement has already logged an event.
        if (!hadAnnouncement) Analytics::LogEvent("ov_server_status_closed");
        const Task<bool> otherRegion = TryOtherRegion(LocalizationManager::Get("server_closed"));
        co_return co_await otherRegion;
    }
    // An open server with an announcement lets every version in, whatever AllowedVersions says.
    const bool canPlay = hadAnnouncement || CheckVersion(status);
    if (!canPlay) RequireUpdate(status);
    co_return canPlay;
}

}  // namespace Orvanta
