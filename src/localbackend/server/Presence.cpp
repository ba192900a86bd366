/*
 * Keeps a gRPC stream open for each player until the client leaves, the token is refused or the
 * backend ends. Join puts the stream into the shared set before it checks the token, and OnDone
 * takes it out when gRPC has finished with it. What arrives is read and dropped.
 */
#include "server/Presence.h"

#include <atomic>

#include "server/AccountCall.h"

namespace Orvanta::Backend {

class Presence::Stream final : public grpc::ServerGenericBidiReactor,
                               public std::enable_shared_from_this<Stream> {
public:
    explicit Stream(Presence& presence) : _presence(presence) {}

    void Begin() { StartRead(&_ping); }
    void End(const grpc::Status& status) {
        // The reader, Join and Presence::End can all get here, on different threads, but gRPC
        // allows only one Finish.
        if (!_ended.exchange(true)) Finish(status);
    }

private:
    void OnReadDone(bool received) override {
        if (received)
            StartRead(&_ping);
        else
            End({grpc::StatusCode::CANCELLED, "the player has left"});
    }
    void OnDone() override {
        const std::lock_guard lock(_presence._guard);
        // The set's pointer is what keeps the stream alive while gRPC uses it.
        _presence._streams.erase(shared_from_this());
    }

    Presence& _presence;
    grpc::ByteBuffer _ping;
    std::atomic<bool> _ended = false;
};

grpc::ServerGenericBidiReactor* Presence::Join(
    Accounts& accounts, const grpc::GenericCallbackServerContext& context) {
    const auto stream = std::make_shared<Stream>(*this);
    {
        const std::lock_guard lock(_guard);
        _streams.insert(stream);
    }
    const grpc::Status status =
        StatusOf(context.method(), [&] { accounts.OwnerOf(HeaderOf(context, "token")); });
    if (status.ok())
        stream->Begin();
    else
        stream->End(status);
    return stream.get();
}

void Presence::End() {
    std::unique_lock lock(_guard);
    // A copy, so that the streams live on while they are ended without the lock, which OnDone
    // needs to change the set.
    const std::set<std::shared_ptr<Stream>> streams = _streams;
    lock.unlock();
    // The client takes any other end for the last word, and doesn't come back.
    for (const std::shared_ptr<Stream>& stream : streams)
        stream->End({grpc::StatusCode::UNAVAILABLE, "the local backend ends"});
}

}  // namespace Orvanta::Backend
