#include "account/BackendMapStore.h"

#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

using Request = Frontend::MapFileRequest;
using FileCall = UnaryCall<Request, Frontend::MapFileResponse>;

// Returns the path of a file in the backend's store: "uploads/kim/Attic.lm" for
// "gs://maps/uploads/kim/Attic.lm".
std::string PathOf(std::string_view address) {
    constexpr std::string_view scheme = "gs://";
    const size_t endOfBucket = address.find('/', scheme.size());
    return endOfBucket == address.npos ? "" : std::string(address.substr(endOfBucket + 1));
}

// Sets the path of the request and makes the call. Throws NotFound if the store has no such file.
Task<Frontend::MapFileResponse> CallForFile(
    FileCall call, std::string address, CancelToken cancel, Request request = {}) {
    // Overwrites any path in the request, so callers only fill in the other fields.
    request.set_path(PathOf(address));
    const auto pendingCall = FrontendServiceClient::Instance().Call(call, request, cancel);
    try {
        co_return co_await pendingCall;
    } catch (const RpcError& error) {
        // Only NotFound leaves the handler normally and reaches the throw below. Other errors keep
        // their type and code, which Replace needs to recognise a conflict.
        if (error.Code != StatusCode::NotFound) throw;
    }
    throw MapStoreInterface::NotFound(Format("the map store has no file {0}", address));
}

}  // namespace

std::string BackendMapStore::StoreAddress() {
    const std::string& bucket = OVServiceEndpointFactory::CurrentStageInfo().StorageBucketPath;
    return Format("gs://{0}", bucket.empty() ? "maps" : bucket);
}

std::string BackendMapStore::CdnAddress() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    // False for a home server, even if the selected region has a CDN, and for the game's own
    // backend, which has an empty FrontendAddr.
    const bool usesRegionsBackend =
        OVServiceEndpointFactory::HomeServer().empty() && !region.FrontendAddr.empty();
    return region.HasCdn && usesRegionsBackend ? region.RemoteAssetUrl : "";
}

Task<std::string> BackendMapStore::Checksum(std::string address, CancelToken cancel) {
    const auto call = CallForFile(Calls::MapFiles::GetChecksum, address, cancel);
    const Frontend::MapFileResponse response = co_await call;
    co_return response.checksum();
}

Task<std::string> BackendMapStore::Download(std::string address, size_t maxBytes, CancelToken cancel) {
    const auto call = CallForFile(Calls::MapFiles::Download, address, cancel);
    Frontend::MapFileResponse response = co_await call;
    // Checked when the whole response is here. A file of exactly maxBytes is still accepted.
    if (response.content().size() > maxBytes) throw std::runtime_error(Format("{0} is too large", address));
    co_return std::move(*response.mutable_content());
}

Task<> BackendMapStore::Upload(std::string content, std::string address, CancelToken cancel) {
    Request request;
    request.set_content(std::move(content));
    const auto call = CallForFile(Calls::MapFiles::Upload, address, cancel, std::move(request));
    co_await call;
}

Task<> BackendMapStore::Replace(std::string content, std::string address,
    std::vector<std::string> replaceableVersions, CancelToken cancel) {
    Request request;
    // Without if_match, the upload doesn't depend on the stored version.
    request.set_content(std::move(content));
    // The list has the checksum of each version.
    request.mutable_if_match()->mutable_checksums()->Assign(
        replaceableVersions.begin(), replaceableVersions.end());
    // The same call as in Upload. Only if_match makes it conditional, and it is present in the
    // request even if replaceableVersions is empty.
    const auto call = CallForFile(Calls::MapFiles::Upload, address, cancel, std::move(request));
    try {
        co_await call;
    } catch (const RpcError& error) {
        // The backend's refusal becomes a Conflict, so callers can tell it from a failed
        // connection.
        if (error.Code == StatusCode::FailedPrecondition) throw Conflict(error.Detail);
        throw;
    }
}

Task<> BackendMapStore::Delete(std::string address, CancelToken cancel) {
    const auto call = CallForFile(Calls::MapFiles::Delete, address, cancel);
    co_await call;
}

}  // namespace Orvanta
