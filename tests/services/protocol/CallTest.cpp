/*
 * Runs the client's unary and streaming calls against a real gRPC server in the same process. A
 * test first sets handlers on the backend, since the first call starts the server, and then begins
 * calls through Sync or Matchmake and waits for their outcome. ResultOf, ErrorOf and CodeOf wait
 * for a task, RunUntil for a condition. Handlers run on threads of the server, so counters and
 * flags that a test polls while a handler is running are atomic.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "calls/Matchmake.h"
#include "calls/Sync.h"
#include "connection/calls/RpcError.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "protocol/TestBackend.h"
#include "support/CallResults.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;

class BackendCalls : public testing::Test {
protected:
    // The order of the fields matters: they are destroyed from last to first, so the game instance
    // and its calls end before the server does, and the scope ends before the instance it refers
    // to.
    TestBackend backend;
    GameInstance instance;
    GameInstance::Scope scope{instance};

    BackendCalls() { Time().Drive({}); }

    // Channel() asks for the address of the backend, which starts the server, so On() has to come
    // before the first use of this helper.
    Task<Frontend::SyncResponse> Sync(const CallHeaders& headers = {}, const CancelToken& cancel = {}) {
        return backend.Channel().Call(Calls::Sync::Sync, Frontend::SyncRequest(), headers, cancel);
    }
    auto Matchmake() { return backend.Channel().Open(Calls::Matchmake::Matchmake); }
};

Frontend::MatchmakeResponse Room(const std::string& id) {
    Frontend::MatchmakeResponse room;
    room.set_roomid(id);
    return room;
}

TEST_F(BackendCalls, SendTheTokenInTheirHeaders) {
    backend.On(Calls::Sync::Sync, [](auto& context, auto&, auto& response) {
        const auto token = context.client_metadata().find("token");
        if (token == context.client_metadata().end())
            return grpc::Status(grpc::StatusCode::UNAUTHENTICATED, "no token");
        // The metadata value is a string_ref without a terminating zero, so its size is passed
        // along with its data.
        response.mutable_userstate()->set_currentgroupid({token->second.data(), token->second.size()});
        return grpc::Status::OK;
    });
    EXPECT_EQ(ResultOf(Sync({{"token", "abc"}})).userstate().currentgroupid(), "abc");

    const RpcError signedOut = ErrorOf(Sync());
    EXPECT_EQ(signedOut.Code, StatusCode::Unauthenticated);
    EXPECT_EQ(signedOut.Detail, "no token");

    // A line break isn't allowed in a header value. The handler can only answer OK or
    // UNAUTHENTICATED, so this code must come from elsewhere.
    EXPECT_EQ(CodeOf(Sync({{"token", "a\nb"}})), StatusCode::InvalidArgument);
}

TEST_F(BackendCalls, AreRepeatedAfterALostResponseAndMarkedAsRepeated) {
    int gold = 100;
    // The first attempt takes 30 of the 100 gold and then reports an error, as if its response had
    // been lost. The repeated attempt carries the header, takes nothing and returns 70. Without
    // the header it would take another 30 and fail again.
    backend.On(Calls::Sync::Sync, [&](auto& context, auto&, auto& response) {
        const bool isRepeated = context.client_metadata().contains("grpc-previous-rpc-attempts");
        if (!isRepeated) gold -= 30;
        response.mutable_userstate()->mutable_userdata()->set_gold(gold);
        return isRepeated ? grpc::Status::OK
                          : grpc::Status(grpc::StatusCode::INTERNAL, "the response was lost");
    });
    EXPECT_EQ(ResultOf(Sync()).userstate().userdata().gold(), 70);
}

TEST_F(BackendCalls, AreAlsoCancelledOnTheServer) {
    std::atomic<bool> hasBegun = false, isCancelled = false;
    backend.On(Calls::Sync::Sync, [&](auto& context, auto&, auto&) {
        hasBegun = true;
        while (!context.IsCancelled()) std::this_thread::sleep_for(1ms);
        isCancelled = true;
        return grpc::Status::OK;
    });
    CancelSource cancel;
    const auto call = Sync({}, cancel.Token());
    // Cancelling before the handler runs could stop the call on its way, and the test would say
    // nothing about the server.
    RunUntil([&] { return hasBegun.load(); });
    EXPECT_FALSE(call.Done());
    cancel.Cancel();
    // A cancelled call throws Cancelled instead of an RpcError with a status code.
    EXPECT_THROW(call.Result(), Cancelled);
    // Also keeps the flags alive until the handler, which holds references to them, has written
    // the last one.
    RunUntil([&] { return isCancelled.load(); });
}

TEST_F(BackendCalls, AreCancelledWithTheirGameInstance) {
    std::atomic<int> open = 0;
    // Shared by both handlers, so that open counts the unary call and the stream together.
    const auto wait = [&](grpc::ServerContext& context) {
        ++open;
        while (!context.IsCancelled()) std::this_thread::sleep_for(1ms);
        --open;
        return grpc::Status::OK;
    };
    backend.On(Calls::Sync::Sync, [&](auto& context, auto&, auto&) { return wait(context); });
    backend.On(Calls::Matchmake::Matchmake, [&](auto& context, auto&) { return wait(context); });
    {
        // The calls below begin while this instance is the current one, and the end of the block
        // destroys it. Nothing else cancels them.
        GameInstance other;
        const GameInstance::Scope otherScope(other);
        Sync();
        // The stream is a parameter by value, so the coroutine owns it while it waits. A capture
        // would be lost with the temporary lambda at the end of this line.
        [](auto stream) -> Task<> { co_await stream.Read(); }(Matchmake());
        RunUntil([&] { return open == 2; });
    }
    RunUntil([&] { return open == 0; });
}

TEST_F(BackendCalls, ReturnAllMessagesBeforeTheErrorOfAStream) {
    backend.On(Calls::Matchmake::Matchmake, [](auto&, auto& stream) {
        stream.Write(Room("first"));
        stream.Write(Room("second"));
        return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "too slow");
    });
    auto stream = Matchmake();
    EXPECT_EQ(ResultOf(stream.Read())->roomid(), "first");
    EXPECT_EQ(ResultOf(stream.Read())->roomid(), "second");
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::FailedPrecondition);
    // The error stays in place: a further read returns it again instead of waiting.
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::FailedPrecondition);
    // A write reports that the stream is closed, not the error with which the server ended it.
    EXPECT_EQ(CodeOf(stream.Write({})), StatusCode::Unavailable);
    stream.CompleteWriting();
}

TEST_F(BackendCalls, RejectWritesToAStreamAfterItsCompletion) {
    backend.On(Calls::Matchmake::Matchmake, [](auto&, auto& stream) {
        Frontend::MatchmakeRequest request;
        int requests = 0;
        while (stream.Read(&request)) requests += 1 + request.participants_size();
        stream.Write(Room(std::to_string(requests)));
        return grpc::Status::OK;
    });
    auto stream = Matchmake();
    Frontend::MatchmakeRequest request;
    const Task<> first = stream.Write(request);
    // Changes the request while the first write may still be pending. The total is (1 + 0) + (1 +
    // 1) = 3. If the first write picked up this change, it would be 4.
    request.add_participants();
    const Task<> second = stream.Write(request);  // is sent after the first write
    stream.CompleteWriting();                     // takes effect after both writes
    stream.CompleteWriting();
    // The rejected request must not reach the server either, because it would raise the total
    // above 3.
    EXPECT_EQ(CodeOf(stream.Write(request)), StatusCode::Unavailable);
    EXPECT_EQ(CodeOf(first), StatusCode::OK);
    EXPECT_EQ(CodeOf(second), StatusCode::OK);
    EXPECT_EQ(ResultOf(stream.Read())->roomid(), "3");
    // An end with status OK is an empty optional rather than an error, and stays so for later
    // reads.
    EXPECT_EQ(ResultOf(stream.Read()), std::nullopt);
    EXPECT_EQ(ResultOf(stream.Read()), std::nullopt);
}

TEST_F(BackendCalls, KeepReceivedMessagesAfterAFailedWrite) {
    std::atomic<bool> hasEnded = false;
    backend.On(Calls::Matchmake::Matchmake, [&](auto&, auto& stream) {
        stream.Write(Room("open"));
        hasEnded = true;
        return grpc::Status::OK;
    });
    auto stream = Matchmake();
    RunUntil([&] { return hasEnded.load(); });
    // The flag is set just before the handler returns, so the status needs a moment more to reach
    // the client.
    std::this_thread::sleep_for(50ms);
    // The codes of these writes aren't checked. What counts is that the message received earlier
    // can still be read after them.
    CodeOf(stream.Write({}));
    CodeOf(stream.Write({}));
    EXPECT_EQ(ResultOf(stream.Read())->roomid(), "open");
    EXPECT_EQ(ResultOf(stream.Read()), std::nullopt);
}

TEST_F(BackendCalls, CancelAStreamWithItsReadOrItsLastCopy) {
    std::atomic<int> open = 0;
    backend.On(Calls::Matchmake::Matchmake, [&](auto&, auto& stream) {
        ++open;
        Frontend::MatchmakeRequest request;
        while (stream.Read(&request)) {
        }
        --open;
        return grpc::Status::OK;
    });
    CancelSource cancel;
    auto cancelledStream = Matchmake();
    // The pointer lets the test choose when the stream is destroyed. The call inside decltype
    // isn't evaluated, so this line opens one stream.
    auto destroyedStream = std::make_unique<decltype(Matchmake())>(Matchmake());
    const auto cancelledRead = cancelledStream.Read(cancel.Token());
    const auto otherRead = destroyedStream->Read();
    RunUntil([&] { return open == 2; });
    cancel.Cancel();
    EXPECT_THROW(cancelledRead.Result(), Cancelled);
    // Cancelling one read ends its whole stream, while the other stream stays open.
    RunUntil([&] { return open == 1; });
    // The pending read is still held by otherRead, but that doesn't keep the stream open.
    destroyedStream.reset();
    EXPECT_THROW(otherRead.Result(), Cancelled);
    RunUntil([&] { return open == 0; });
}

TEST_F(BackendCalls, FailWithAnErrorIfTheResponseIsInvalid) {
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        response.mutable_userstate()->set_currentgroupid("\xff");  // not UTF-8
        return grpc::Status::OK;
    });
    backend.On(Calls::Matchmake::Matchmake, [](auto& context, auto& stream) {
        stream.Write(Room("\xff"));
        while (!context.IsCancelled()) std::this_thread::sleep_for(1ms);
        return grpc::Status::OK;
    });
    EXPECT_EQ(CodeOf(Sync()), StatusCode::Internal);
    // The temporary stream lives until the end of the whole expression, so it is still open while
    // CodeOf waits.
    EXPECT_EQ(CodeOf(Matchmake().Read()), StatusCode::Internal);
}

}  // namespace
}  // namespace Orvanta
