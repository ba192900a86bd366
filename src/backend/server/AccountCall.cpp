#include "server/AccountCall.h"

#include "calls/MapFiles.h"
#include "core/Log.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// Returns an empty string if there is no such header.
static std::string HeaderOf(const grpc::CallbackServerContext& context, const char* name) {
    const auto found = context.client_metadata().find(name);
    if (found == context.client_metadata().end()) return {};
    return {found->second.data(), found->second.size()};
}

// Returns the IP address from which the client, or a reverse proxy, has connected.
static std::string PeerAddressOf(const grpc::CallbackServerContext& context) {
    // TlsListener has put the address into the name of the local socket: "unix-abstract:192.168.0.7:4711-1".
    const std::string socketName = context.peer();
    const size_t addressBegin = socketName.find(':') + 1;
    return socketName.substr(addressBegin, socketName.rfind(':') - addressBegin);
}

std::string ClientAddressOf(const grpc::CallbackServerContext& context) {
    const std::string peerAddress = PeerAddressOf(context);
    if (peerAddress != LoopbackAddress) return peerAddress;
    const std::string forwardedAddress = HeaderOf(context, ForwardedAddressHeader);
    return forwardedAddress.empty() ? peerAddress : forwardedAddress;
}

std::string TextOf(const grpc::ByteBuffer& message) {
    grpc::Slice bytes;
    if (!message.DumpToSingleSlice(&bytes).ok())
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the request can't be read");
    return {reinterpret_cast<const char*>(bytes.begin()), bytes.size()};
}
grpc::ByteBuffer MessageOf(const std::string& text) {
    const grpc::Slice bytes(text);
    return {&bytes, 1};
}

grpc::Status RunCall(const std::string& path, const std::function<void()>& work) {
    try {
        work();
        return grpc::Status::OK;
    } catch (const Refusal& refusal) {
        // The message may be long if it quotes the request. gRPC sends it as a header, and clients reject
        // long headers.
        constexpr size_t maxLength = 500;
        return {refusal.Code, std::string(refusal.what()).substr(0, maxLength)};
    } catch (const std::exception&) {
        LogCurrentException(path);
        return {grpc::StatusCode::ABORTED, "the backend has failed; its log has the reason"};
    }
}

CallDispatcher::Call CallOf(const grpc::GenericCallbackServerContext& context) {
    constexpr size_t maxDeviceId = 64;
    return {.Path = context.method(),
        .Token = HeaderOf(context, "token"),
        .Id = HeaderOf(context, "call-id"),
        .Address = ClientAddressOf(context),
        .Device = HeaderOf(context, "device").substr(0, maxDeviceId),
        .Pass = HeaderOf(context, "pass")};
}

AccountCall::AccountCall(CallDispatcher& dispatcher, const grpc::GenericCallbackServerContext& context,
    CallReservation reservation)
    : _dispatcher(dispatcher),
      _reservation(std::move(reservation)),
      _call(CallOf(context)) {
    StartRead(&_request);
}

void AccountCall::OnReadDone(bool received) {
    const grpc::Status status = RunCall(_call.Path, [&] {
        if (!received) throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the client has sent no request");
        const ScopedCpuTimeCharge charge(*_reservation.Quota);
        // Parsing a long request would delay all other clients. Only uploads of map files may be longer.
        constexpr size_t maxLength = 64 * 1024;  // bytes
        if (_request.Length() > maxLength && _call.Path != Calls::MapFiles::Upload.Path)
            throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the request is longer than 64 KB");
        _call.Request = TextOf(_request);
    });
    if (status.ok())
        _dispatcher.Prepare(_call, [this] { Reply(); });
    else
        Finish(status);
}

void AccountCall::Reply() {
    const grpc::Status status = RunCall(_call.Path, [&] {
        // Charges for all CPU time, because OnReadDone has already subtracted what was charged in advance.
        const ScopedCpuTimeCharge charge(*_reservation.Quota, ClientQuota::NothingInAdvance);
        const std::string response = _dispatcher.Handle(_call);
        _reservation.ReserveMemoryFor(response);
        _response = MessageOf(response);
    });
    if (status.ok())
        StartWriteAndFinish(&_response, grpc::WriteOptions(), status);
    else
        Finish(status);
}

}  // namespace Orvanta::Backend
