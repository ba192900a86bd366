/*
 * Checks that a GenericDictionary is walked in the order in which its keys were added, and that it
 * refuses missing and repeated keys.
 */
#include "foundations/GenericDictionary.h"

#include <gtest/gtest.h>

#include <ranges>

#include "foundations/Linq.h"

namespace Orvanta {
namespace {

using Tools::GenericDictionary;

TEST(Dictionaries, KeepTheOrderOfTheirKeys) {
    GenericDictionary<std::string, int> laps;
    for (const char* runner : {"Zivor", "Dozavi", "Reru"}) laps.Add(runner, 0);
    laps.Set("Dozavi", 3);
    laps.Set("Zuziru", 1);
    laps["Reru"] += 2;

    std::string order;
    for (const auto& [runner, count] : laps) order += Format("{0}:{1} ", runner, count);
    // Set() kept the place of Dozavi and put the new key Zuziru last.
    EXPECT_EQ(order, "Zivor:0 Dozavi:3 Reru:2 Zuziru:1 ");
    EXPECT_EQ(Tools::ToList(std::views::values(laps)), (std::vector{0, 3, 2, 1}));

    EXPECT_EQ(laps.Find("Ravazo"), nullptr);
    EXPECT_THROW(laps["Ravazo"], std::out_of_range);
    EXPECT_THROW(laps.Add("Zivor", 9), std::invalid_argument);
    EXPECT_EQ(laps.Size(), 4u);
    // The refused Add() must not have replaced the 0 by its 9.
    EXPECT_EQ(laps["Zivor"], 0);

    laps.Clear();
    EXPECT_FALSE(laps.Contains("Zivor"));
    laps.Add("Zivor", 5);
    EXPECT_EQ(laps["Zivor"], 5);
}

}  // namespace
}  // namespace Orvanta
