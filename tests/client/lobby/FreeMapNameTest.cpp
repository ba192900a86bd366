/*
 * Checks that the copy of a map gets the lowest number from 2 on that is still free, within a
 * limit of 20 characters.
 */
#include "lobby/world/mine/FreeMapName.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

TEST(FreeMapName, HasTheLowestFreeNumberAndFitsTheLimit) {
    MapList maps;
    for (const char* name : {"Castle", "Castle 2", "Castle 4", "Twenty characters 12", "Twenty characters 2"})
        maps.emplace_back().Entry.set_mapname(name);
    // "Castle 2" is counted on as "Castle", where 2 is taken and 3 is free. The long name loses
    // two letters to make room for " 2".
    const struct {
        const char *original, *copy;
    } names[] = {
        {"Tower", "Tower 2"},
        {"Castle", "Castle 3"},
        {"Castle 2", "Castle 3"},
        {"Twenty characters 12", "Twenty characters 3"},
        {"A name of 20 letters", "A name of 20 lette 2"},
        {"2", "2 2"},
    };
    for (const auto& [original, copy] : names) EXPECT_EQ(FreeMapName(original, maps), copy);
}

}  // namespace
}  // namespace Orvanta
