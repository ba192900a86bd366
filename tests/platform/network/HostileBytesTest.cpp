/*
 * Passes valid samples to Fuzz, along with a function that reads whatever bytes it is given as
 * state deltas, call arguments or the raw state of a behaviour. Where a reader returns something,
 * the checks demand that it is valid: known colours, texts that survive another round trip, names
 * within their capacity.
 */
#include "core/GameInstance.h"
#include "network/Argument.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/ReplicatedList.h"
#include "support/Fuzz.h"
#include "support/SessionlessState.h"
#include "support/SimulatedRace.h"

namespace Orvanta {
namespace {

TEST(HostileBytes, InADeltaAreRejected) {
    SimulatedRace race;
    std::vector<std::vector<uint8_t>> samples;
    for (int i = 0; i < 100; ++i) {
        // A copy, because the next ten ticks change the race's objects and the delta needs the
        // state from before them.
        const std::vector<uint32_t> before = race.Objects[i % 8];
        for (int tick = 0; tick < 10; ++tick) race.Tick();
        ByteWriter delta;
        WriteDelta(delta, before, race.Objects[i % 8]);
        samples.push_back(delta.Take());
    }
    Fuzz(samples, [](auto bytes) {
        // Gives 1 to 256 words, depending on the length: 10 bytes give 51 words and 52 bytes give
        // 1. A delta can thus meet a state of another size than it was made for.
        std::vector<uint32_t> words(1 + bytes.size() * 5 % 260);
        ByteReader from(bytes);
        while (from.Remaining()) ReadDelta(from, words);
    });
}

template <class T, class Check>
void FuzzArgument(const T& sample, Check check) {
    ByteWriter bytes;
    detail::Argument<T>::Write(bytes, sample);
    Fuzz({bytes.Take()}, [&](auto bytes) {
        ByteReader from(bytes);
        check(detail::Argument<T>::Read(from));
    });
}

enum class Colour { Red, Green, Blue };

TEST(HostileBytes, InArgumentsAreRejectedOrMadeValid) {
    FuzzArgument(std::vector<std::string>{"Mina", "", "Jun"}, [](const auto&) {});
    FuzzArgument(std::vector<std::vector<Colour>>{{Colour::Red}, {}, {Colour::Blue}}, [](const auto& lists) {
        for (const auto& list : lists)
            for (const Colour colour : list) ASSERT_LE(colour, Colour::Blue);
    });
    FuzzArgument(NetworkText<8>("항구의 미나"), [](const std::string& text) {
        // A broken character or a text that is too long could be changed by the second pass, and
        // the comparison would show it.
        ASSERT_EQ(std::string(NetworkText<8>(text)), text)
            << "the text must be the same after it is written and read again";
    });
}

class Shop final : public NetworkBehaviour {
public:
    ReplicatedList<NetworkText<4>, 3> Queue{this, "Queue"};
    ReplicatedDictionary<NetworkText<4>, NetworkBool, 3> Open{this, "Open"};
};

TEST(HostileBytes, InTheStateAreReadWithinTheirCapacity) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Shop shop;
    SessionlessState state(shop);
    // Four bytes for each word, all 1, so each word is 16843009, far above the capacity of 3
    // wherever it is read as a size.
    Fuzz({std::vector<uint8_t>(state.Words.size() * 4, 1)}, [&](auto bytes) {
        // Fewer bytes than the state has leave the other words as the run before left them.
        std::memcpy(state.Words.data(), bytes.data(), std::min(bytes.size(), state.Words.size() * 4));
        // Four characters of at most four bytes each in UTF-8.
        for (const std::string& name : shop.Queue) ASSERT_LE(name.size(), 4u * 4);
        // Makes sure that there is an entry to remove in the next line, even if the list was read
        // as empty.
        if (shop.Queue.Size() < 3) shop.Queue.Add("Mina");
        shop.Queue.RemoveAt(0);
        for (const auto& [name, open] : shop.Open.Get()) shop.Open.Remove(name);
    });
}

}  // namespace
}  // namespace Orvanta
