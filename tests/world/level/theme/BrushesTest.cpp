/*
 * Checks how a brush picks a tile style from the neighbours of a tile: the pattern with the most
 * matching sides wins, and a pattern that needs an absent neighbour is out.
 */
#include "level/theme/Brushes.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

TilePattern operator|(TilePattern a, TilePattern b) {
    return TilePattern(int32_t(a) | int32_t(b));
}

TEST(Brushes, ChooseTheStyleThatSuitsMostNeighbours) {
    using enum TilePattern;
    UserTileBrush brush;
    brush.UserBrushStyles = {{"alone"}, {"top"}, {"corner"}, {"other corner"}, {"not here"}, {"slope"}};
    // Each number is an index into the styles. For neighbours N, E and S, both N|E (2) and E|S (3)
    // match two sides, and "corner" at index 2 wins.
    brush.TilesByPatterns = {
        {BlockN, 1}, {BlockN | BlockE, 2}, {BlockE | BlockS, 3}, {BlockN | BlockW, 4}, {None, 0}};
    brush.LeftRampsByPatterns = {{None, 5}};
    const struct {
        TileBlockType type;
        TilePattern neighbours;
        const char* style;
    } cases[] = {
        {TileBlockType::Block, None, "alone"},
        {TileBlockType::Block, BlockW, "alone"},
        {TileBlockType::Block, BlockN | BlockS, "top"},
        {TileBlockType::Block, BlockN | BlockE | BlockS, "corner"},
        {TileBlockType::RampLeft, BlockN | BlockE, "slope"},
    };
    for (const auto& c : cases) EXPECT_EQ(brush.GetMatchedStyle(c.type, c.neighbours).Name, c.style);
    EXPECT_THROW(brush.GetMatchedStyle(TileBlockType::EaveLeft, None), std::runtime_error);
}

}  // namespace
}  // namespace Orvanta
