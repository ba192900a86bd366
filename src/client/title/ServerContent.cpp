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

// Uses the content that was last downloaded from this address, or else the game's own content.
void UseOlderContent(const std::string& address) {
    if (!AssetManager::Instance().UseStoredContent(address)) AssetManager::Instance().UseOwnContent();
}

}  // namespace

Task<bool> LoadServerContent(std::function<void(float ratio)> onProgress) {
    const StageInfo region = OVServiceEndpointFactory::CurrentStageInfo();
    // The backend provides the content, unless the region has it on the web. Home servers never use the web.
    const bool usesHomeServer = !OVServiceEndpointFactory::HomeServer().empty();
    const bool isContentOnWeb = !usesHomeServer && !region.RemoteAssetUrl.empty();
    // Without an address, the game starts its own backend, which adds nothing to the game's content.
    const bool usesOwnBackend = region.FrontendAddr.empty();
    if (usesOwnBackend && !isContentOnWeb) {
        AssetManager::Instance().UseOwnContent();
        co_return true;
    }
    const std::string address = isContentOnWeb ? region.RemoteAssetUrl : region.FrontendAddr;
    const auto reportRatio = [onProgress](float /*fileIndex*/, float /*fileCount*/, float ratio) {
        onProgress(ratio);
    };
    const Task<> download =
        isContentOnWeb ? UseWebContent(address, reportRatio) : UseBackendContent(address, reportRatio);
    const Task<std::optional<std::string>> downloadEnd = WaitAndExplainError(download, address);
    const std::optional<std::string> errorText = co_await downloadEnd;
    if (!errorText) co_return true;

    constexpr bool replacesOthers = true;
    const Task<> messageClosed = AnnounceAndWait(*errorText, replacesOthers);
    co_await messageClosed;
    // The game needs the same content as its backend. Its own backend reads the content that the game uses,
    // so older content is good enough. Other backends require their current content.
    if (!usesOwnBackend) co_return false;
    UseOlderContent(address);
    co_return true;
}

}  // namespace Orvanta
