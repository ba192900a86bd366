/*
 * Sends malformed and extreme requests to the backend's handlers and checks that they refuse them
 * or cope. The calls are found through the protobuf descriptors, so a newly defined one is covered
 * without a change here. For each, RequestFuzzer fills a message by reflection, and the handler
 * gets it serialized, with a copy of kim's state and an open transaction. What an accepted request
 * leaves in the copy is the starting point for the next, so effects add up across calls. Further
 * tests check single rules with chosen requests.
 */
#include <google/protobuf/descriptor.h>
#include <google/protobuf/dynamic_message.h>

#include <array>
#include <climits>
#include <filesystem>

#include "TestAccount.h"
#include "TestPlayer.h"
#include "calls/Content.h"
#include "calls/Group.h"
#include "calls/MapFiles.h"
#include "calls/Shop.h"
#include "core/Clock.h"
#include "core/Random.h"
#include "core/Text.h"
#include "matches/GameServers.h"
#include "server/StreamHandler.h"
#include "store/BackendFolder.h"
#include "store/OpenStreams.h"
#include "support/FuzzTime.h"

namespace Orvanta::Backend {
namespace {

using namespace google::protobuf;

// Returns all calls that the protocol defines.
std::vector<const MethodDescriptor*> AllCalls() {
    std::vector<const MethodDescriptor*> calls;
    // The path is relative, so the tests must run from the folder that contains src. Without it,
    // directory_iterator throws.
    for (const auto& file : std::filesystem::directory_iterator("src/services/protocol/definition")) {
        // Null if the definition isn't linked into this program; the loop condition below then
        // skips the file.
        const auto* known =
            DescriptorPool::generated_pool()->FindFileByName("definition/" + file.path().filename().string());
        for (int i = 0; known && i < known->service_count(); ++i)
            for (int j = 0; j < known->service(i)->method_count(); ++j)
                calls.push_back(known->service(i)->method(j));
    }
    return calls;
}
// Builds the path by which gRPC names a method, such as /frontend.Sync/Sync. Handlers are looked
// up by it.
std::string PathOf(const MethodDescriptor& call) {
    return Format("/{0}/{1}", call.service()->full_name(), call.name());
}

// Fills requests with random, extreme and malicious values.
class RequestFuzzer {
public:
    // Mixes malformed texts with ids of existing accounts, so that some requests pass the first
    // checks and reach deeper code. The text of 2,000,000 characters is ten times the size that
    // the tests allow for an account's state, so storing it there even once is noticed.
    explicit RequestFuzzer(const std::string& playerId) {
        _texts = {"", "-1", "1", "2", "x", "99999999999999999999", "'; DROP TABLE account; --", "../../../x",
            std::string(2'000'000, 'x'), playerId, "lee", "lee:desk", "event_first_access", "welcome_1",
            "race_box_epic", "gift_1", "box_common", "runner_zivor", "Stage", "DailyPuzzle", "TimeAttack",
            "Prologue-01", "Orvanta", "Orvanta-Meadow Dash"};
    }

    // Sets singular fields once and adds 0 to 3 values to repeated ones. Members of a oneof
    // replace each other, so usually the last one remains. Fill and Set call each other for nested
    // messages, and depth ends this for types that contain themselves: at depth 4, only singular
    // fields that aren't messages are still set.
    void Fill(Message& message, int depth = 0) {
        const Descriptor& type = *message.GetDescriptor();
        for (int i = 0; i < type.field_count(); ++i) {
            const FieldDescriptor& field = *type.field(i);
            if (!field.is_repeated())
                Set(message, field, depth);
            else if (depth < 4)
                for (int count = _random.Int(0, 4); count > 0; --count) Set(message, field, depth);
        }
    }

private:
    template <class Values>
    auto PickAny(const Values& values) {
        // Relies on Int excluding its upper bound: for the 8 numbers in Set, the index must be 0
        // to 7. The list must not be empty.
        return values[size_t(_random.Int(0, int(std::size(values))))];
    }

    void Set(Message& message, const FieldDescriptor& field, int depth) {
        static constexpr std::array numbers{0, 1, -1, 2, 6, 1000, INT_MAX, INT_MIN};
        static constexpr std::array reals{0., -1., 42., 1e300, -1e300, double(INFINITY), double(NAN)};
        const Reflection& reflection = *message.GetReflection();
        // Reflection has separate methods for singular and repeated fields, and using the wrong
        // one is a fatal error. So both are passed, and the field decides.
        const auto setOrAdd = [&](auto set, auto add, auto value) {
            if (field.is_repeated())
                (reflection.*add)(&message, &field, value);
            else
                (reflection.*set)(&message, &field, value);
        };
        switch (field.cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                return setOrAdd(&Reflection::SetInt32, &Reflection::AddInt32, PickAny(numbers));
            case FieldDescriptor::CPPTYPE_INT64:
                // The shift reaches the limits of 64 bits: INT_MIN becomes the smallest int64, and
                // 1 becomes 4,294,967,296, which would be 0 if a handler cut it to 32 bits.
                return setOrAdd(
                    &Reflection::SetInt64, &Reflection::AddInt64, int64_t(PickAny(numbers)) << 32);
            case FieldDescriptor::CPPTYPE_UINT32:
                return setOrAdd(&Reflection::SetUInt32, &Reflection::AddUInt32, uint32_t(PickAny(numbers)));
            case FieldDescriptor::CPPTYPE_UINT64:
                return setOrAdd(&Reflection::SetUInt64, &Reflection::AddUInt64, uint64_t(PickAny(numbers)));
            case FieldDescriptor::CPPTYPE_FLOAT:
                return setOrAdd(&Reflection::SetFloat, &Reflection::AddFloat, float(PickAny(reals)));
            case FieldDescriptor::CPPTYPE_DOUBLE:
                return setOrAdd(&Reflection::SetDouble, &Reflection::AddDouble, PickAny(reals));
            case FieldDescriptor::CPPTYPE_BOOL:
                return setOrAdd(&Reflection::SetBool, &Reflection::AddBool, _random.Chance(0.5f));
            case FieldDescriptor::CPPTYPE_ENUM:
                // Takes plain numbers, so values that the enum doesn't define can be sent too.
                return setOrAdd(&Reflection::SetEnumValue, &Reflection::AddEnumValue, PickAny(numbers));
            case FieldDescriptor::CPPTYPE_STRING:
                return setOrAdd(&Reflection::SetString, &Reflection::AddString, PickAny(_texts));
            case FieldDescriptor::CPPTYPE_MESSAGE:
                if (depth < 4)
                    Fill(field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                             : *reflection.MutableMessage(&message, &field),
                        depth + 1);
        }
    }

    Random _random{1};
    std::vector<std::string> _texts;
};

class HostileCalls : public AccountTest {
protected:
    // Returns how many of the calls weren't rejected.
    int CallAHundredTimes(
        const MethodDescriptor& call, const CallHandler::Function& handler, RequestFuzzer& fuzzer) {
        int accepted = 0;
        for (int i = 0; i < 100; ++i) {
            const std::unique_ptr<Message> request(
                MessageFactory::generated_factory()->GetPrototype(call.input_type())->New());
            fuzzer.Fill(*request);
            // The handler works on a copy. After a refusal, continue drops the copy and ends the
            // transaction without Commit, so the request leaves nothing behind. Only an accepted
            // request is committed and becomes kim.State.
            Commons::UserState state = kim.State;
            Database::Transaction transaction(store);
            Account account{state, kim.Now, store, i % 2 == 0};
            try {
                handler(account, request->SerializeAsString());
                ++accepted;
            } catch (const Refusal&) {
                continue;
            } catch (const std::exception& error) {
                // Both texts are cut, because a request can contain the text of 2,000,000
                // characters.
                ADD_FAILURE() << std::string(error.what()).substr(0, 300) << "\n"
                              << request->ShortDebugString().substr(0, 300);
                break;
            }
            transaction.Commit();
            const Commons::UserData& balances = state.userdata();
            EXPECT_GE(
                std::min({balances.gold(), balances.gem(), balances.supercoin(), balances.heromaterial()}),
                0);
            EXPECT_LT(state.ByteSizeLong(), 200'000u) << request->ShortDebugString().substr(0, 300);
            EXPECT_EQ(state.userdata().userid(), "kim");
            kim.State = state;
        }
        return accepted;
    }
};

// Without this test, a call without a handler would only be noticed when a player uses it.
TEST(GameCalls, HaveHandlers) {
    for (const MethodDescriptor* call : AllCalls()) {
        const std::string path = PathOf(*call);
        const bool isForOtherServices = path.starts_with("/frontend.Internal") ||
                                        path.starts_with("/frontend.Admob") || path.ends_with("FCMToken");
        const bool needsNoAccount = path == Calls::Content::Fetch.Path;  // handled by ContentCall
        if (isForOtherServices || needsNoAccount || !path.starts_with("/frontend.")) continue;
        EXPECT_TRUE(CallHandler::Find(path) || StreamHandler::Find(path))
            << "there is no handler in src/backend/handlers for " << path;
    }
}

// Each call must be rejected or handled. No other error may occur, no balance may become negative, and the
// account must stay small.
TEST_F(HostileCalls, AreRejectedOrHandled) {
    const TestAccount lee(store, "lee");
    RequestFuzzer fuzzer("kim");
    int accepted = 0;
    const FuzzTime time;
    // Runs at least one full round over the calls, however short the time is. No further round
    // starts after a failure.
    do {
        for (const MethodDescriptor* call : AllCalls()) {
            const CallHandler::Function* handler = CallHandler::Find(PathOf(*call));
            if (!handler || call->name() == "DeleteUser") continue;  // the following calls need the account
            SCOPED_TRACE(call->full_name());
            accepted += CallAHundredTimes(*call, *handler, fuzzer);
        }
    } while (!time.IsOver() && !HasFailure());
    // If nearly all requests were refused early, the other checks would pass without testing much.
    EXPECT_GT(accepted, 100);
    // This is the size of the database in bytes. Three stored copies of the longest text,
    // 2,000,000 bytes each, would exceed the limit.
    const auto size = store.Run("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
    EXPECT_LT(size.Int(0), 5'000'000) << "rejected requests must not fill the database";
}

// Sends random messages on streams, as a member of a party.
TEST_F(HostileCalls, OnStreamsAreRejectedOrHandled) {
    GameServers::OfBackend->Configure({.Program = "/bin/true", .BackendAddress = "https://127.0.0.1:1"});
    const TestAccount lee(store, "lee");
    // The state and the member rows must name the same party, so that kim counts as a member in
    // both.
    kim.State.set_currentgroupid("00100");
    for (const char* member : {"lee", "kim"})
        store.Run("INSERT INTO member (party, owner) VALUES ('00100', ?)", member);
    store.Run("INSERT INTO party (id) VALUES ('00100')");
    RequestFuzzer fuzzer("kim");
    int streams = 0, accepted = 0;
    for (const MethodDescriptor* call : AllCalls()) {
        const StreamHandler::Callbacks* handler = StreamHandler::Find(PathOf(*call));
        if (!handler) continue;
        SCOPED_TRACE(call->full_name());
        for (int i = 0; i < 300; ++i) {
            const std::string streamId = Format("stream {0}", ++streams);
            OpenStreams::OfBackend->Open(streamId, PathOf(*call), "kim");
            Commons::UserState state = kim.State;
            Account account{state, kim.Now, store, i % 2 == 0, streamId};
            Database::Transaction transaction(store);
            std::string requestText;
            try {
                // Later messages meet what earlier ones left in the account. Poll and Close are
                // optional callbacks, but Receive isn't. The value of isOver is ignored, so
                // messages can also arrive after Poll has declared the stream over.
                for (int message = 0; message < 3; ++message) {
                    const std::unique_ptr<Message> request(
                        MessageFactory::generated_factory()->GetPrototype(call->input_type())->New());
                    fuzzer.Fill(*request);
                    requestText = request->ShortDebugString().substr(0, 300);
                    handler->Receive(account, request->SerializeAsString());
                    ++accepted;
                    bool isOver = false;
                    if (handler->Poll) handler->Poll(account, isOver);
                }
            } catch (const Refusal&) {
            } catch (const std::exception& error) {
                ADD_FAILURE() << std::string(error.what()).substr(0, 300) << "\n" << requestText;
                break;
            }
            OpenStreams::OfBackend->Close(streamId);
            if (handler->Close) handler->Close(account);
            // Unlike in CallAHundredTimes, a refusal also leads here: if the third message is
            // refused, the changes of the first two are still committed and kept in kim.State.
            transaction.Commit();
            EXPECT_LT(state.ByteSizeLong(), 200'000u) << requestText;
            kim.State = state;
        }
    }
    EXPECT_GT(accepted, 100);
}

TEST_F(HostileCalls, CantFindAPartyByTryingAllCodes) {
    TestAccount lee(store, "lee");
    Frontend::CreateGroupRequest party;
    party.set_roomid("00100");
    lee.Call(Calls::Group::CreateGroup, party);
    kim.Address = "192.168.0.7";
    const auto tryCode = [this](int code) {
        Frontend::JoinGroupRequest request;
        request.set_roomcode(Format("{0:D5}", code));
        return kim.TryCall(Calls::Group::JoinGroup, request);
    };
    // Codes 0 to 99 are wrong. 100 is formatted as 00100, the code of lee's party, but must be
    // refused too, because the failed tries before it have used up the allowance.
    for (int code = 0; code <= 100; ++code) EXPECT_FALSE(tryCode(code));
    kim.Now += 10min;
    EXPECT_TRUE(tryCode(100)) << "the right code must be accepted later";
}

// Each further folder would have its own quota.
TEST_F(HostileCalls, CantUploadMapsToOtherFolders) {
    *BackendFolder = FreshFolder();
    Frontend::MapFileRequest file;
    // Covers a foreign top folder, a subfolder, a path without a file name, paths with .. and the
    // folder of another player.
    for (const char* path : {"more/kim/Attic.lm", "uploads/kim/more/Attic.lm", "uploads/kim",
             "../kim/Attic.lm", "uploads/../Attic.lm", "uploads/lee/Attic.lm"}) {
        file.set_path(path);
        EXPECT_FALSE(kim.TryCall(Calls::MapFiles::Upload, file)) << path;
    }
    // The same request passes with a file directly in kim's folder, so the refusals above were
    // caused by the path alone.
    file.set_path("uploads/kim/Attic.lm");
    EXPECT_TRUE(kim.TryCall(Calls::MapFiles::Upload, file));
}

TEST_F(HostileCalls, GetTruncatedErrorMessages) {
    Time().Drive({});
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer kim(backend);
    Frontend::PurchaseRequest request;
    // gRPC sends the text of an error in a header, and receivers limit the size of headers. If the
    // error repeated all 50,000 characters, the caller could get another code than NotFound.
    request.set_productid(std::string(50'000, 'x'));
    EXPECT_EQ(CodeOf(kim.Call(Calls::Shop::Purchase, request)), StatusCode::NotFound);
    request.set_productid("no such thing");
    EXPECT_EQ(CodeOf(kim.Call(Calls::Shop::Purchase, request)), StatusCode::NotFound);
}

}  // namespace
}  // namespace Orvanta::Backend
