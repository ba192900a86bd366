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

// Downloads the content of a server, and makes the game use it. If `isOnWeb` is true, the address is that of
// a region's content on the web. Otherwise, the content comes from a backend, which can add files to the
// game's own content.
Task<> UseContentOf(std::string address, bool isOnWeb, AssetManager::Progress progress) {
    if (isOnWeb) {
        const Task<> fetched = AssetManager::Instance().UseServerContent(
            address, ContentOnWeb(address + "/assets/linux"), progress);
        co_return co_await fetched;
    }
    const Task<GrpcChannel> connection = BackendLink::Instance().Open();
    const ContentFetcher backendContent = ContentOfBackend(co_await connection);
    const Task<> fetched = AssetManager::Instance().UseServerContent(address, backendContent, progress);
    try {
        co_await fetched;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unimplemented) throw;
        AssetManager::Instance().UseOwnContent();  // the backend adds no content
    }
}

// Calls UseContentOf. Returns the text that explains the error to the player, or nothing if there is no
// error.
Task<std::optional<std::string>> FindProblemWith(
    std::string address, bool isOnWeb, AssetManager::Progress progress) {
    const Task<> content = UseContentOf(address, isOnWeb, progress);
    try {
        co_await content;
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
    const bool startsOwnBackend = region.FrontendAddr.empty();  // the region has none
    if (!isOnWeb && startsOwnBackend) {
        AssetManager::Instance().UseOwnContent();
        co_return true;
    }
    const std::string address = isOnWeb ? region.RemoteAssetUrl : region.FrontendAddr;
    const auto reportRatio = [onProgress](float /*fileIndex*/, float /*fileCount*/, float ratio) {
        onProgress(ratio);
    };
    const Task<std::optional<std::string>> content = FindProblemWith(address, isOnWeb, reportRatio);
    const std::optional<std::string> problem = co_await content;
    if (!problem) co_return true;

    constexpr bool forced = true;
    const Task<> messageClosed = AnnounceAndWait(*problem, forced);
    co_await messageClosed;
    if (!startsOwnBackend) co_return false;  // the region's backend needs the region's current content
    // The game's own backend also works with the content that was downloaded before, or else with the game's
    // own content.
    if (!AssetManager::Instance().UseStoredContent(address)) AssetManager::Instance().UseOwnContent();
    co_return true;
}

}  // namespace Orvanta
