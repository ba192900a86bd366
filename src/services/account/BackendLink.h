#pragma once

#include <google/protobuf/message.h>

#include <map>
#include <memory>

#include "connection/BackendProcess.h"
#include "connection/calls/GrpcUtils.h"
#include "connection/calls/RpcError.h"
#include "foundations/Singleton.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The connection to the backend of the player's region. If the region has no backend, this class runs a
// backend process on this device, and restarts it if it has ended or hangs. Calls that a restart interrupts
// are sent once more.
class BackendLink final : public Singleton<BackendLink> {
public:
    std::string OwnBackendProgram = BackendProcess::ProgramBesideGame();
    bool IsOpenToOthers = false;  // whether other machines can use the game's own backend
    // Returns whether only this player can use the current backend.
    bool IsPrivate() const { return UsesOwnBackend() && !IsOpenToOthers; }
    // Reads and removes these command-line options: --open lets other machines use this game's backend, and
    // "--backend 192.168.0.7" uses the open backend of another machine.
    void TakeOptions(std::vector<std::string>& arguments);

    Task<GrpcChannel> Open();
    // Loads the certificates of all regions, and keeps them. Call this before the game uses a server's
    // content. The game then stops reading the folders in ORVANTA_CONTENT, where some certificates may be.
    void LoadCertificates();
    // Stops the game's own backend. The next request to it starts a new one, which reads the current content.
    void StopOwnBackend() { _ownBackend = nullptr; }

    // Sends a request and returns the response. Throws an RpcError if there is none after 30 seconds.
    // Cancelling either token cancels the call.
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, Request request, CallHeaders headers,
        CancelToken cancel, CancelToken otherCancel = {}) {
        const Task<ResponsePtr> pendingResponse =
            CallUntyped(call.Path, std::make_shared<Request>(std::move(request)),
                Response::default_instance(), std::move(headers), std::move(cancel), std::move(otherCancel));
        const ResponsePtr response = co_await pendingResponse;
        co_return std::move(static_cast<Response&>(*response));
    }
    // The part of Call that doesn't depend on the message types, so it is compiled only once.
    using Message = google::protobuf::Message;
    using RequestPtr = std::shared_ptr<const Message>;
    using ResponsePtr = std::shared_ptr<Message>;
    Task<ResponsePtr> CallUntyped(const char* path, RequestPtr request, const Message& responsePrototype,
        CallHeaders headers, CancelToken cancel, CancelToken otherCancel);

private:
    Task<ResponsePtr> CallWithRetry(const char* path, RequestPtr request, const Message& responsePrototype,
        CallHeaders headers, CancelToken cancel);
    Task<> WaitBeforeRetry(CancelToken cancel) const;
    Task<ResponsePtr> CallOnce(GrpcChannel channel, const char* path, RequestPtr request,
        const Message& responsePrototype, CallHeaders headers, CancelToken cancel);
    static Task<> FailIfProcessEnds(Task<> call, std::shared_ptr<BackendProcess> backend);
    static bool UsesOwnBackend();  // whether the current backend is the game's own
    // Returns the process of the game's own backend. Null if the region has another backend, or if none was
    // started.
    std::shared_ptr<BackendProcess> OwnBackend() const;
    Task<GrpcChannel> OpenOwnBackend();
    static Task<GrpcChannel> OpenHomeServer();
    Task<GrpcChannel> OpenBackendOfRegion();
    const std::string& LoadCertificate(const std::string& assetName);
    static Task<> WaitForEnd(std::shared_ptr<BackendProcess> backend);
    static Task<> KillIfHanging(std::shared_ptr<BackendProcess> backend, CancelToken callEnded);

    std::shared_ptr<BackendProcess> _ownBackend;
    // The regions' certificates, by asset name. Cached, because the game may not find them later: see
    // LoadCertificates.
    std::map<std::string, std::string> _certificates;
};

}  // namespace Orvanta
