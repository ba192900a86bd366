/*
 * Takes call arguments through a round trip: Sent writes a value to bytes with detail::Argument,
 * and Received reads it back from them. The second test gives hand-written bytes to Received,
 * which must throw MalformedPacket or return a valid value.
 */
#include "network/Argument.h"

#include <gtest/gtest.h>

#include "core/Vector.h"

namespace Orvanta {
namespace {

enum class Fruit { Apple, Pear = 3 };

struct Basket {
    uint8_t Weight = 0;  // padding follows
    int32_t Price = 0;
    NetworkBool Sold;
};

template <class T>
ByteWriter Sent(const T& value) {
    ByteWriter bytes;
    detail::Argument<T>::Write(bytes, value);
    return bytes;
}

template <class T>
T Received(const ByteWriter& sent) {
    ByteReader from(sent.Bytes());
    return detail::Argument<T>::Read(from);
}

TEST(CallArguments, ArriveAsTheyWereSent) {
    EXPECT_EQ(Received<Fruit>(Sent(Fruit::Pear)), Fruit::Pear);
    EXPECT_EQ(Received<Vector3>(Sent(Vector3(1, -2, 3))), Vector3(1, -2, 3));
    EXPECT_EQ(Received<NetworkText<8>>(Sent(NetworkText<8>("미나"))), "미나");
    const std::vector<std::string> names{"Mina", "", "Jun"};
    EXPECT_EQ(Received<std::vector<std::string>>(Sent(names)), names);

    std::vector<Basket> baskets(3, {7, 250, true});
    // The count 3 takes one byte as a varint, and each basket takes its full size, padding
    // included.
    EXPECT_EQ(Sent(baskets).Size(), 1 + 3 * sizeof(Basket));
    EXPECT_TRUE(Received<std::vector<Basket>>(Sent(baskets))[2].Sold);
}

TEST(CallArguments, AStrangersNonsenseIsRefusedOrMadeValid) {
    ByteWriter endlessList;
    // Claims 2^60 baskets and holds none. Reserving memory for them first would end in another
    // exception than the expected one.
    endlessList.WriteVarint(uint64_t(1) << 60);
    EXPECT_THROW(Received<std::vector<Basket>>(endlessList), MalformedPacket);

    ByteWriter unknownFruit;
    unknownFruit.WriteVarint(2);
    EXPECT_THROW(Received<Fruit>(unknownFruit), MalformedPacket);

    ByteWriter seven;
    seven.Write(uint32_t(7));
    // Compared as a number, because a bool that kept the raw 7 could still pass as true.
    EXPECT_EQ(int(Received<bool>(seven)), 1);
    EXPECT_EQ(int(Received<NetworkBool>(seven)), 1);
}

}  // namespace
}  // namespace Orvanta
