#include "server/Streams.h"

#include <chrono>
#include <deque>
#include <functional>
#include <vector>

#include "server/AccountCall.h"
#include "server/MatchAnswer.h"
#include "server/StreamAnswer.h"

namespace Orvanta::Backend {

class Streams::Stream final : public grpc::ServerGenericBidiReactor,
                              public std::enable_shared_from_this<Stream> {
public:
    // Changed and read while nobody else looks at the streams.
    bool WaitsForNews = false;

    Stream(Streams& streams, Accounts& accounts, Visit visit)
        : _streams(streams),
          _accounts(accounts),
          _visit(std::move(visit)) {}

    void Begin(Accounts::Line line) {
        _line = std::move(line);
        StartSendInitialMetadata();  // the client may wait to hear that it is there
        GoOn();
    }
    void End(const grpc::Status& status) {
        const std::lock_guard lock(_turn);
        if (!std::exchange(_hasEnded, true)) Finish(status);
    }
    void Tell() {
        if (IsSpeaking()) return;  // the news can wait
        bool isLast = false;
        const auto news = [&] { return _accounts.News(_line, isLast); };
        if (!Answer(news)) return;
        if (!isLast) return GoOn();
        StopWaiting();
        const std::lock_guard lock(_turn);
        _isOver = true;
        GoOn();
    }

private:
    void OnReadDone(bool received) override {
        if (received) {
            const WorkFor work(*_visit.By);
            const auto answers = [this] { return _accounts.Hear(_line, TextOf(_heard)); };
            if (!Answer(answers)) return;
            const StreamAnswer::Handler* answer = StreamAnswer::To(_line.Path);
            _isSought = answer && answer->Tell;
            if (answer && !std::exchange(_isToldNews, true)) _streams.WaitForNews(*this);
        }
        {
            // Only now: whoever tells news meanwhile would let the next message take the place of the one that is being heard.
            const std::lock_guard lock(_turn);
            _isReading = false;
            _hasSaidAll = !received;
            if (!received && MatchAnswer::To(_line.Path)) _answers.push_back(MessageOf(""));
        }
        GoOn();
    }
    void OnWriteDone(bool sent) override {
        if (!sent) return OnCancel();
        {
            const std::lock_guard lock(_turn);
            _isWriting = false;
            _answers.pop_front();
        }
        GoOn();
    }
    void OnCancel() override {
        StopWaiting();
        End({grpc::StatusCode::CANCELLED, "the client has left"});
    }

    // False if that has ended the stream.
    bool Answer(const std::function<std::vector<std::string>()>& ask) {
        std::vector<std::string> texts;
        const grpc::Status status = StatusOf(_line.Path, [&] { texts = ask(); });
        if (!status.ok()) {
            StopWaiting();
            End(status);
            return false;
        }
        const std::lock_guard lock(_turn);
        for (const std::string& text : texts) _answers.push_back(MessageOf(text));
        return true;
    }
    // What has been heard is answered before more is read. Nothing can be written once the stream has ended.
    void GoOn() {
        const std::lock_guard lock(_turn);
        if (_hasEnded || _isWriting) return;
        if (!_answers.empty()) {
            _isWriting = true;
            StartWrite(&_answers.front());
        } else if (_isOver || (_hasSaidAll && !_isSought)) {
            End(grpc::Status::OK);
        } else if (!_isReading && !_hasSaidAll) {
            _isReading = true;
            StartRead(&_heard);
        }
    }
    bool IsSpeaking() {
        const std::lock_guard lock(_turn);
        return !_answers.empty();
    }
    void StopWaiting() {
        const std::lock_guard lock(_streams._guard);
        WaitsForNews = false;
    }
    void OnDone() override {
        if (!_line.Path.empty())
            StatusOf(_line.Path, [this] {
                const WorkFor work(*_visit.By, Visitor::Seconds(0));
                _accounts.CloseLine(_line);
            });
        const std::lock_guard lock(_streams._guard);
        _streams._streams.erase(shared_from_this());
    }

    Streams& _streams;
    Accounts& _accounts;
    Visit _visit;
    Accounts::Line _line;
    grpc::ByteBuffer _heard;
    std::deque<grpc::ByteBuffer> _answers;  // the first is under way
    std::recursive_mutex _turn;             // gRPC may call back while it is being called
    bool _isReading = false, _isWriting = false;
    bool _hasSaidAll = false;  // the client, which may still listen
    bool _isToldNews = false;
    bool _isSought = false;  // something is looked for, so it is the backend that ends it
    bool _isOver = false, _hasEnded = false;
};

grpc::ServerGenericBidiReactor* Streams::Open(
    Accounts& accounts, const grpc::GenericCallbackServerContext& context, Visit visit) {
    const auto stream = std::make_shared<Stream>(*this, accounts, std::move(visit));
    {
        const std::lock_guard lock(_guard);
        _streams.insert(stream);
    }
    Accounts::Line line;
    const grpc::Status status =
        StatusOf(context.method(), [&] { line = accounts.OpenLine(CallOf(context)); });
    if (status.ok())
        stream->Begin(line);
    else
        stream->End(status);
    return stream.get();
}

void Streams::WaitForNews(Stream& stream) {
    const std::lock_guard lock(_guard);
    stream.WaitsForNews = true;
    if (!_teller.joinable() && !_isOver) _teller = std::thread([this] { TellNews(); });
    _change.notify_all();
}

void Streams::TellNews() {
    std::unique_lock lock(_guard);
    while (!_isOver) {
        std::vector<std::shared_ptr<Stream>> waiting;
        for (const std::shared_ptr<Stream>& stream : _streams)
            if (stream->WaitsForNews) waiting.push_back(stream);
        if (waiting.empty()) {
            _change.wait(lock);
            continue;
        }
        lock.unlock();
        for (const std::shared_ptr<Stream>& stream : waiting) stream->Tell();
        waiting.clear();
        lock.lock();
        _change.wait_for(lock, std::chrono::milliseconds(50));
    }
}

void Streams::End() {
    std::unique_lock lock(_guard);
    _isOver = true;
    _change.notify_all();
    const std::set<std::shared_ptr<Stream>> streams = _streams;
    lock.unlock();
    if (_teller.joinable()) _teller.join();
    // The client takes any other end for the last word, and doesn't come back.
    for (const std::shared_ptr<Stream>& stream : streams)
        stream->End({grpc::StatusCode::UNAVAILABLE, "the local backend ends"});
}

}  // namespace Orvanta::Backend
