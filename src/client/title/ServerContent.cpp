#include "title/ServerContent.h"

#include "account/BackendLink.h"
#include "account/OVServiceEndpointFactory.h"
#include "content/AssetManager.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

namespace {

// Downloads and uses a server's content: that of the region from the web, or else the files that the backend
// adds to the game's own.
Task<> UseContentOf(std::string address, bool isOnWeb, AssetManager::Progress progress) {
    if (isOnWeb) {
        const Task<> fetched = AssetManager::Instance().UseServerContent(
            address, ContentOnWeb(address + "/assets/linux"), progress);
        co_return co_await fetched;
    }
    const Task<GrpcChannel> opened = BackendLink::Instance().Open();
    const ContentFetcher server = ContentOfBackend(co_await opened);
    const Task<> fetched = AssetManager::Instance().UseServerContent(address, server, progress);
    try {
        co_await fetched;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unimplemented) throw;
        AssetManager::Instance().UseOwnContent();  // the backend adds no content
    }
}

Task<> ShowMessage(std::string message) {
    const TaskSource<> read;
    Screens->Announce(
        message, [read] { read.Set(); }, true);
    return read;
}

}  // namespace

Task<bool> LoadServerContent(std::function<void(float ratio)> onProgress) {
    const StageInfo region = OVServiceEndpointFactory::CurrentStageInfo();
    const bool isOnWeb = OVServiceEndpointFactory::HomeServer().empty() && !region.RemoteAssetUrl.empty();
    const bool hasOwnBackend = region.FrontendAddr.empty();
    if (!isOnWeb && hasOwnBackend) {
        AssetManager::Instance().UseOwnContent();
        co_return true;
    }
    const std::string address = isOnWeb ? region.RemoteAssetUrl : region.FrontendAddr;
    const Task<> content =
        UseContentOf(address, isOnWeb, [onProgress](float, float, float ratio) { onProgress(ratio); });
    std::string problem;
    try {
        co_await content;
        co_return true;
    } catch (const UnusableContent& error) {
        LogCurrentException(Format("Can't use the content of {0}", address));
        problem = LocalizationManager::Get(error.TextKey);
    } catch (const std::exception&) {
        LogCurrentException(Format("Can't load the content of {0}", address));
        problem = Utils::FailureText(LocalizationManager::Get("error_network_connection"));
    }
    const Task<> messageClosed = ShowMessage(problem);
    co_await messageClosed;
    // The game's own backend doesn't need the region's current content.
    if (hasOwnBackend && !AssetManager::Instance().UseStoredContent(address))
        AssetManager::Instance().UseOwnContent();
    co_return hasOwnBackend;
}

}  // namespace Orvanta
