/*
 * Checks what a player sees for different server status documents. A local web server delivers
 * each document, and the fixture runs frames while CheckServerStatus is under way, closing each
 * message that has a close button. The texts of these messages and the final result form one
 * string, which the test compares with the expected course.
 */
#include "title/ServerStatus.h"

#include <thread>

#include "core/Text.h"
#include "data/DataManager.h"
#include "data/regions/StageInfo.h"
#include "foundations/Utils.h"
#include "hosted/StoreReview.h"
#include "presentation/UIManager.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"
#include "support/WebServer.h"

namespace Orvanta {
namespace {

class ServerCheck : public TestWindow {
protected:
    ServerCheck() {
        // The loaded regions are replaced by a single one whose assets come from the local web
        // server, so the check asks there for its document.
        DataManager::Load();
        StageInfo region;
        region.Region = "test";
        region.RemoteAssetUrl = _web.Address();
        auto regions = std::remove_cvref_t<decltype(*DataManager::StageInfo)>();
        regions.Add(region);
        DataManager::StageInfo.Replace(regions);
        View::Create<UIManager>();
    }
    ~ServerCheck() override { UIManager::Instance().Object().DestroyNow(); }

    // Returns the messages that the player closes, and how it ends: "Hello! > passes".
    std::string CheckStatus(const std::string& document) {
        _web.Put("/assets/server_status.json", {document});
        const Task<bool> check = CheckServerStatus();
        std::string course;
        // The answer of the web server arrives in real time, so each round sleeps for a moment
        // before it runs a frame.
        while (!check.Done()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            RunFrames(1);
            if (!Shown("_closeBtn")) continue;
            course += Text(*Shown("_messageTxt")).Get() + " > ";
            RunFrames(70);  // the close button is disabled at first
            SimulatedFinger().Click(Widget(*Shown("_closeBtn")));
        }
        // A message with a confirm button can still be open when the check is done. The course
        // then ends with its text instead of a result.
        if (Shown("_btnConfirm")) return course + Text(*Shown("_messageTxt")).Get();
        return course + (check.Result() ? "passes" : "ends");
    }

private:
    static GameObject* Shown(std::string_view item) {
        for (const View* view : UIManager::Instance().Object().GetAll<View>())
            if (GameObject* found = view->Object().FindBelow(item); found && found->Active()) return found;
        return nullptr;
    }

    WebServer _web;
};

TEST_F(ServerCheck, FollowsTheServerStatus) {
    const std::string allowed =
        Format("\"AllowedVersions\":[\"0.0.1-world\",\"{0}\"]", Utils::GetAppVersion());
    // Upper and lower case don't matter in names, and unknown entries are ignored. Without
    // "ServerOpen" the server counts as closed, and without "AllowedVersions" any version passes,
    // while an empty list lets none pass. An announcement comes before the refusal, as in "Hello!
    // > Server is closed > ends".
    const struct {
        std::string document, course;
    } cases[] = {
        {"{\"ServerOpen\":true," + allowed + "}", "passes"},
        {"{\"serveropen\":true," + allowed + ",\"New\":{}}", "passes"},
        {"{" + allowed + "}", "Server is closed > ends"},
        {"{\"ServerOpen\":true,\"ShowAnnouncement\":true,\"AnnouncementMsg\":\"Hello!\"}", "Hello! > passes"},
        {"{\"ShowAnnouncement\":true,\"AnnouncementMsg\":\"Hello!\"}", "Hello! > Server is closed > ends"},
        {"{\"ServerOpen\":true,\"ShowAnnouncement\":true," + allowed + "}", "passes"},
        {"<html>Error 500</html>", "Failed to load server status. Please check your connection. > ends"},
        {"{\"ServerOpen\":\"yes\"}", "Failed to load server status. Please check your connection. > ends"},
        {"{\"ServerOpen\":true,\"AllowedVersions\":[]}",
            "New version is available. Please update to the latest version."},
    };
    for (const auto& c : cases) EXPECT_EQ(CheckStatus(c.document), c.course) << c.document;

    // This has to come before the next document, the first with a store page.
    EXPECT_FALSE(Orvanta::Store->IsAvailable());
    CheckStatus("{\"ServerOpen\":true,\"StorePageUrl\":\"https://example.org/game\"," + allowed + "}");
    EXPECT_TRUE(Orvanta::Store->IsAvailable())
        << "with a store page, players should be able to rate the game";
}

}  // namespace
}  // namespace Orvanta
