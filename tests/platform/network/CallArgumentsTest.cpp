/*
 * Checks how call arguments look as bytes and how they are read back. WriteArgument and
 * ReadArgument are thin wrappers around the two halves of detail::Argument, so a test can join
 * them for a round trip or put bytes of its own in front of the reader.
 */
#include "network/Argument.h"

#include <gtest/gtest.h>

#include "core/Vector.h"

namespace Orvanta {
namespace {

// The gap matters: 2 lies below the largest value but belongs to no fruit, so a mere check of the
// upper limit would accept it.
enum class Fruit { Apple, Pear = 3 };

struct Basket {
    uint8_t Weight = 0;  // padding follows
    int32_t Price = 0;
    NetworkBool Sold;
};

template <class T>
ByteWriter WriteArgument(const T& value) {
    ByteWriter bytes;
    detail::Argument<T>::Write(bytes, value);
    return bytes;
}

// The bytes don't tell their type, so the caller has to name the same T that was written.
template <class T>
T ReadArgument(const ByteWriter& written) {
    ByteReader reader(written.Bytes());
    return detail::Argument<T>::Read(reader);
}

TEST(CallArguments, ArriveAsTheyWereSent) {
    EXPECT_EQ(ReadArgument<Fruit>(WriteArgument(Fruit::Pear)), Fruit::Pear);
    EXPECT_EQ(ReadArgument<Vector3>(WriteArgument(Vector3(1, -2, 3))), Vector3(1, -2, 3));
    EXPECT_EQ(ReadArgument<NetworkText<8>>(WriteArgument(NetworkText<8>("미나"))), "미나");
    const std::vector<std::string> names{"Mina", "", "Jun"};
    EXPECT_EQ(ReadArgument<std::vector<std::string>>(WriteArgument(names)), names);

    std::vector<Basket> baskets(3, {7, 250, true});
    EXPECT_EQ(WriteArgument(baskets).Size(), 1 + 3 * sizeof(Basket));
    EXPECT_TRUE(ReadArgument<std::vector<Basket>>(WriteArgument(baskets))[2].Sold);
}

TEST(CallArguments, AreRejectedOrMadeValidIfTheyAreInvalid) {
    ByteWriter endlessList;
    endlessList.WriteVarint(uint64_t(1) << 60);
    EXPECT_THROW(ReadArgument<std::vector<Basket>>(endlessList), MalformedPacket);

    ByteWriter unknownFruit;
    unknownFruit.WriteVarint(2);
    EXPECT_THROW(ReadArgument<Fruit>(unknownFruit), MalformedPacket);

    ByteWriter seven;
    // Four bytes, of which at least one is neither 0 nor 1. Both kinds of bool must come out as
    // exactly 1.
    seven.Write(uint32_t(7));
    EXPECT_EQ(int(ReadArgument<bool>(seven)), 1);
    EXPECT_EQ(int(ReadArgument<NetworkBool>(seven)), 1);
}

}  // namespace
}  // namespace Orvanta
