#include "server/Streams.h"

#include <deque>

#include "server/AccountCall.h"

namespace Orvanta::Backend {

class Streams::Stream final : public grpc::ServerGenericBidiReactor,
                              public std::enable_shared_from_this<Stream> {
public:
    Stream(Streams& streams, Accounts& accounts, std::string path)
        : _streams(streams),
          _accounts(accounts),
          _path(std::move(path)) {}

    void Begin(std::string owner) {
        _owner = std::move(owner);
        StartSendInitialMetadata();  // the client may wait to hear that it is there
        StartRead(&_heard);
    }
    void End(const grpc::Status& status) {
        const std::lock_guard lock(_turn);
        if (!std::exchange(_hasEnded, true)) Finish(status);
    }

private:
    void OnReadDone(bool received) override {
        if (!received) return End({grpc::StatusCode::CANCELLED, "the player has left"});
        const grpc::Status status = StatusOf(_path, [this] {
            for (const std::string& answer : _accounts.Hear(_path, _owner, TextOf(_heard)))
                _answers.push_back(MessageOf(answer));
        });
        if (status.ok())
            GoOn();
        else
            End(status);
    }
    void OnWriteDone(bool sent) override {
        if (!sent) return End({grpc::StatusCode::CANCELLED, "the player has left"});
        _answers.pop_front();
        GoOn();
    }
    // Nothing can be written any more once the stream has ended.
    void GoOn() {
        const std::lock_guard lock(_turn);
        if (_hasEnded) return;
        if (_answers.empty())
            StartRead(&_heard);
        else
            StartWrite(&_answers.front());
    }
    void OnDone() override {
        const std::lock_guard lock(_streams._guard);
        _streams._streams.erase(shared_from_this());
    }

    Streams& _streams;
    Accounts& _accounts;
    std::string _path, _owner;
    grpc::ByteBuffer _heard;
    std::deque<grpc::ByteBuffer> _answers;  // the first is under way
    std::recursive_mutex _turn;             // gRPC may call back while it is being called
    bool _hasEnded = false;
};

grpc::ServerGenericBidiReactor* Streams::Open(
    Accounts& accounts, const grpc::GenericCallbackServerContext& context) {
    const auto stream = std::make_shared<Stream>(*this, accounts, context.method());
    {
        const std::lock_guard lock(_guard);
        _streams.insert(stream);
    }
    std::string owner;
    const grpc::Status status =
        StatusOf(context.method(), [&] { owner = accounts.OwnerOf(HeaderOf(context, "token")); });
    if (status.ok())
        stream->Begin(owner);
    else
        stream->End(status);
    return stream.get();
}

void Streams::End() {
    std::unique_lock lock(_guard);
    const std::set<std::shared_ptr<Stream>> streams = _streams;
    lock.unlock();
    // The client takes any other end for the last word, and doesn't come back.
    for (const std::shared_ptr<Stream>& stream : streams)
        stream->End({grpc::StatusCode::UNAVAILABLE, "the local backend ends"});
}

}  // namespace Orvanta::Backend
