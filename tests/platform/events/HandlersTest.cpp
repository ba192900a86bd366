/*
 * Checks that a Handlers list calls functions only while their owners belong to it, even if a
 * handler changes the list, throws or destroys the list during a call. The first test collects
 * letters in a string, which shows both who was called and in what order.
 */
#include "events/Handlers.h"

#include <gtest/gtest.h>

#include "core/Peer.h"
#include "objects/GameObject.h"

namespace Orvanta {
namespace {

struct Ear final : Component {
    void Hear(int number) { Heard += std::to_string(number); }
    // Static, so it can still be read after the component has been destroyed along with its
    // object.
    static inline std::string Heard;
};

TEST(Handlers, AreCalledWhileTheyBelong) {
    Peer peer;
    const Peer::Scope scope(peer);
    Handlers<int> handlers;
    std::string called;
    int first = 0, second = 0, late = 0;
    const auto add = [&](int* owner, char name) {
        handlers.Add(owner, [&called, name](int) { called += name; });
    };
    handlers.Add(&first, [&](int) {
        called += 'a';
        // True only in the first call, which gives "ab". By the second, `first` is gone, and 'b'
        // and 'c' make it "abbc".
        if (called == "a") add(&late, 'c');
        handlers.Remove(&first);
        throw std::runtime_error("on purpose");
    });
    add(&second, 'b');
    handlers(1);
    EXPECT_EQ(called, "ab") << "who comes in the middle is called next time, and an error stops nobody";
    handlers(2);
    EXPECT_EQ(called, "abbc");
    handlers.RemoveAll();

    GameObject& object = GameObject::Create("listener");
    Ear::Heard.clear();
    handlers.Add(&object.Add<Ear>(), &Ear::Hear);
    handlers(3);
    object.DestroyNow();
    handlers(4);
    EXPECT_EQ(Ear::Heard, "3");
    EXPECT_EQ(called, "abbc");
}

TEST(Handlers, MayEndWhatTheyBelongTo) {
    auto handlers = std::make_unique<Handlers<>>();
    int calls = 0;
    handlers->Add(&calls, [&] {
        ++calls;
        // Destroys the list while it is calling. The next handler must still run, so `calls`
        // becomes 2.
        handlers = nullptr;
    });
    handlers->Add(&calls, [&] { ++calls; });
    (*handlers)();
    EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Orvanta
