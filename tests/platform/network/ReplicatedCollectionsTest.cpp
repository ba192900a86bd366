/*
 * Checks replicated arrays, lists, dictionaries and texts against a plain block of state words,
 * without a running session. The tests change a Bus through its collections, then compare either
 * what the collections return or the words that SessionlessState holds for it. The callback test
 * copies the words, changes the bus and asks for notification of the differences. Another test
 * overwrites the words directly, to see how the collections read contents that make no sense.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/GameInstance.h"
#include "network/NetworkText.h"
#include "network/ReplicatedArray.h"
#include "network/ReplicatedDictionary.h"
#include "network/ReplicatedList.h"
#include "support/SessionlessState.h"

namespace Orvanta {
namespace {

struct Passenger {
    NetworkText<8> Name;
    int32_t Age = 0;
    NetworkBool Seated;
};
// The text takes 1 + 8 words, and the age and the flag one each: 11 words, or 44 bytes.
static_assert(sizeof(Passenger) == 4 * (1 + 8 + 1 + 1),
    "all peers must have the same layout, with one word for each of these");

class Bus final : public NetworkBehaviour {
public:
    ReplicatedArray<Milli, 3> Doors{this, "Doors"};
    ReplicatedList<Passenger, 3> Queue{this, "Queue", &Bus::OnQueueChanged};
    ReplicatedDictionary<NetworkText<4>, int, 3> Fares{this, "Fares", &Bus::OnFaresChanged};

    Replicated<NetworkText<8>> Driver{this, "Driver"};

    // Both callbacks append here without a separator, so the text also shows the order in which
    // they ran.
    std::string changes;

private:
    void OnQueueChanged(std::vector<Passenger> before, std::vector<Passenger> now) {
        changes += std::to_string(before.size()) + " -> " + std::to_string(now.size());
    }
    void OnFaresChanged() { changes += "fares"; }
};

template <class Container>
std::vector<std::string> Names(const Container& passengers) {
    std::vector<std::string> names;
    for (const auto& passenger : passengers) names.push_back(passenger.Name);
    return names;
}

// Returns the message of a std::logic_error, or "none" if nothing was thrown. Any other exception
// passes through and fails the test.
std::string ErrorOf(const std::function<void()>& misuse) {
    try {
        misuse();
    } catch (const std::logic_error& error) {
        return error.what();
    }
    return "none";
}

class ReplicatedCollections : public testing::Test {
protected:
    // The order of these members matters: each one is built from an earlier one, and destruction
    // runs in reverse, so the bus is gone before its scope and instance.
    GameInstance instance;
    GameInstance::Scope scope{instance};
    Bus bus;
    SessionlessState state{bus};
};

TEST_F(ReplicatedCollections, KeepTheirOrderAndCloseGaps) {
    for (const char* name : {"Mina", "Jun", "Ara"}) bus.Queue.Add({name, 30});
    // Jun and Ara move up by one, so index 0 now means Jun, and the new Mina goes to the end.
    bus.Queue.RemoveAt(0);
    bus.Queue.Edit(0)->Name = "June";
    bus.Queue.Add({"Mina"});
    EXPECT_EQ(Names(bus.Queue), (std::vector<std::string>{"June", "Ara", "Mina"}));

    for (const char* stop : {"pier", "hill", "dock"}) bus.Fares.Add(stop, 100);
    // Removing "pier" leaves hill, dock. Setting "hill" changes it in place, while setting the now
    // missing "pier" appends it, hence the order hill, dock, pier.
    bus.Fares.Remove("pier");
    bus.Fares.Set("hill", 150);
    bus.Fares.Set("pier", 200);
    const std::vector<std::pair<std::string, int>> fares{{"hill", 150}, {"dock", 100}, {"pier", 200}};
    EXPECT_EQ(bus.Fares.Get(), fares);
    EXPECT_EQ(bus.Fares.Find("pier"), 200);
    EXPECT_FALSE(bus.Fares.Find("zoo"));
    EXPECT_FALSE(bus.Fares.Remove("zoo"));
}

TEST_F(ReplicatedCollections, ArraysIgnoreEntriesBeyondTheirCapacity) {
    bus.Doors.Set(2, 0.5f);
    // Two values replace entries 0 and 1 only, so the 0.5 at index 2 stays. Of the four values
    // below, the last is dropped without an error.
    bus.Doors.SetFirstEntries(std::vector{1.f, 2.f});
    EXPECT_EQ(bus.Doors.Get(), (std::vector{1.f, 2.f, 0.5f}));
    bus.Doors.SetFirstEntries(std::vector{4.f, 5.f, 6.f, 7.f});
    EXPECT_EQ(bus.Doors.Get(), (std::vector{4.f, 5.f, 6.f}));
}

TEST_F(ReplicatedCollections, ErrorsNameTheProperty) {
    for (int i = 0; i < 3; ++i) bus.Queue.Add({});
    bus.Fares.Add("pier", 1);
    EXPECT_EQ(ErrorOf([&] { bus.Queue.Add({}); }), "Bus.Queue is full: it holds 3");
    EXPECT_EQ(ErrorOf([&] { bus.Fares.Add("pier", 2); }), "Bus.Fares already has this key");
    EXPECT_EQ(ErrorOf([&] { bus.Fares.Edit("zoo"); }), "Bus.Fares has no such key");
    EXPECT_EQ(ErrorOf([&] { bus.Doors.Set(3, 1); }), "Bus.Doors has no entry 3");
    // The rejected Add of 2 must not have overwritten the first fare.
    EXPECT_EQ(bus.Fares.Find("pier"), 1);
}

TEST_F(ReplicatedCollections, ClearUnusedEntries) {
    const std::vector<uint32_t> empty = state.Words;
    // The fixed seed makes a failing run repeatable.
    std::mt19937 random(3);
    for (int i = 0; i < 1000; ++i) {
        const auto index = random() % 3;
        // Names have 0 to 9 characters, so some are longer than the 8 that fit.
        if (bus.Queue.Size() < 3) bus.Queue.Add({std::string(random() % 10, 'x'), int(random())});
        if (index < bus.Queue.Size()) bus.Queue.RemoveAt(index);
        // Keys are "x", "xx" or "xxx", so there are never more than the three that the dictionary
        // can hold.
        bus.Fares.Set(std::string(1 + index, 'x'), int(random()));
        bus.Fares.Remove(std::string(1 + random() % 3, 'x'));
    }
    while (!bus.Queue.Empty()) bus.Queue.RemoveAt(0);
    for (const auto& [stop, fare] : bus.Fares.Get()) bus.Fares.Remove(stop);
    // Equal words mean that removal also resets the entries it frees, not just the count.
    EXPECT_EQ(state.Words, empty);
}

TEST_F(ReplicatedCollections, ReportTheirPreviousEntries) {
    bus.Queue.Add({});
    // The snapshot already has one passenger, so the callback must report 1 -> 2 and not 0 -> 2.
    const std::vector<uint32_t> before = state.Words;
    bus.Queue.Add({"Mina"});
    bus.Fares.Add("pier", 1);
    state.NotifyOfChangesSince(before);
    EXPECT_EQ(bus.changes, "1 -> 2fares");
}

TEST_F(ReplicatedCollections, ReadInvalidStateWithinTheirCapacity) {
    // The stored counts now read as far more than 3, and must be limited to the capacity on
    // reading.
    std::fill(state.Words.begin(), state.Words.end(), 0xFFFFFFFF);
    EXPECT_EQ(Names(bus.Queue).size(), 3u);
    EXPECT_TRUE(bus.Queue[2].Seated);
    EXPECT_EQ(bus.Fares.Get().size(), 3u);
    // Removal has to start from the limited count of 3 to arrive at 2.
    bus.Queue.RemoveAt(2);
    EXPECT_EQ(bus.Queue.Size(), 2u);
}

TEST_F(ReplicatedCollections, TextsCanBeUsedLikeStrings) {
    bus.Driver = "Jun";
    bus.Driver += "ho";
    EXPECT_TRUE(bus.Driver == "Junho");
    EXPECT_EQ(bus.Driver->find("ho"), 3u);
    bus.Driver = {};
    EXPECT_TRUE(bus.Driver == "");
}

TEST(NetworkText, KeepsWholeCharacters) {
    const struct {
        const char *given, *kept;
    } cases[] = {
        {"Mina", "Mina"}, {"Christopher", "Christop"}, {"항구의 미나와 친구들", "항구의 미나와 "},
        {"🏁🏁🏁🏁🏁🏁🏁🏁🏁", "🏁🏁🏁🏁🏁🏁🏁🏁"}, {"caf\xC3", "caf\uFFFD"},  // the text ends within a character
        {"\xC0\xAF/", "\uFFFD\uFFFD/"},                       // an overlong encoding of a slash
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},               // half of a surrogate pair
    };
    // The limit of 8 counts code points, not bytes: eight flags take 32 bytes in UTF-8 and are all
    // kept. Bytes that aren't valid UTF-8 become U+FFFD.
    for (const auto& c : cases) EXPECT_EQ(std::string(NetworkText<8>(c.given)), c.kept) << c.given;
}

}  // namespace
}  // namespace Orvanta
