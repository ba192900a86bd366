#include "title/ServerContent.h"

#include "account/BackendLink.h"
#include "account/OVServiceEndpointFactory.h"
#include "content/AssetManager.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "title/AnnounceAndWait.h"

namespace Orvanta {

namespace {

// Downloads a region's content from the web, and makes the game use it.
Task<> UseWebContent(const std::string& address, AssetManager::Progress progress) {
    return AssetManager::Instance().UseServerContent(
        address, ContentOnWeb(address + "/assets/linux"), std::move(progress));
}

// Downloads the files that the current backend adds to the game's own content, and makes the game use them.
// They are stored under the backend's address.
Task<> UseBackendContent(std::string address, AssetManager::Progress progress) {
    const Task<GrpcChannel> connection = BackendLink::Instance().Open();
    const ContentFetcher backendContent = ContentOfBackend(co_await connection);
    const Task<> download = AssetManager::Instance().UseServerContent(address, backendContent, progress);
    try {
        co_await download;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unimplemented) throw;
        AssetManager::Instance().UseOwnContent();  // the backend adds no content
    }
}

// Waits for the download. Returns the text that explains its error to the player, or nothing if there is no
// error.
Task<std::optional<std::string>> WaitAndExplainError(Task<> download, std::string address) {
    try {
        co_await download;
    } catch (const UnusableContent& error) {
        LogCurrentException(Format("Can't use the content of {0}", address));
        co_return LocalizationManager::Get(error.TextKey);
    } catch (const std::exception&) {
        LogCurrentException(Format("Can't load the content of {0}", address));
        co_return Utils::FailureText(LocalizationManager::Get("error_network_connection"));
    }
    co_return std::nullopt;
}

}  // namespace

Task<bool> LoadServerContent(std::function<void(float ratio)> onProgress) {
    const StageInfo region = OVServiceEndpointFactory::CurrentStageInfo();
    const bool isOnWeb = OVServiceEndpointFactory::HomeServer().empty() && !region.RemoteAssetUrl.empty();
    const bool hasBackend = !region.FrontendAddr.empty();  // otherwise, the game starts its own backend
    if (!isOnWeb && !hasBackend) {
        AssetManager::Instance().UseOwnContent();
        co_return true;
    }
    const std::string address = isOnWeb ? region.RemoteAssetUrl : region.FrontendAddr;
    const auto reportRatio = [onProgress](float /*fileIndex*/, float /*fileCount*/, float ratio) {
        onProgress(ratio);
    };
    const Task<> download =
        isOnWeb ? UseWebContent(address, reportRatio) : UseBackendContent(address, reportRatio);
    const Task<std::optional<std::string>> downloadEnd = WaitAndExplainError(download, address);
    const std::optional<std::string> errorText = co_await downloadEnd;
    if (!errorText) co_return true;

    constexpr bool forced = true;
    const Task<> messageClosed = AnnounceAndWait(*errorText, forced);
    co_await messageClosed;
    if (hasBackend) co_return false;  // the region's backend needs the region's current content
    // The game's own backend also works with the content that was downloaded before, or else with the game's
    // own content.
    if (!AssetManager::Instance().UseStoredContent(address)) AssetManager::Instance().UseOwnContent();
    co_return true;
}

}  // namespace Orvanta
