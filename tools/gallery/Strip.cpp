/*
 * Turns a level drawn as text into tiles and answers how high its ground is. OnCreated and
 * GroundAt both read the drawing through At, so what is seen and what a runner stands on come from
 * the same characters. One character is one unit wide and high.
 */
#include "Strip.h"

#include <cmath>

#include "objects/GameObject.h"
#include "show/TileVisual.h"
#include "show/Visual.h"

namespace Orvanta {

Strip::Strip()
    : _rows{
          "                                                                                ",
          "                                                                                ",
          "                             ####                                               ",
          "                                                                                ",
          "                                                          ###                   ",
          "##                 ###                                                        ##",
          "##                                    /##\\             /####\\                 ##",
          "##        ####                  ###  /####\\           /######\\       ###      ##",
          "##   ###  ####     #########   #####/######\\#####  ###########################",
          "################   #########   ##################  #############################",
          "################   #########   ##################  #############################",
          "################   #########   ##################  #############################",
          "################   #########   ##################  #############################",
      } {
    // Gives all rows the same length, which Width and At rely on: Width measures only the first
    // row.
    for (std::string& row : _rows) row.resize(80, '#');
}

// The drawing is stored from top to bottom, so y = 0 is the last of the 13 rows. Positions outside
// count as empty, which lets callers look past the ends.
char Strip::At(int x, int y) const {
    if (x < 0 || x >= Width() || y < 0 || y >= int(_rows.size())) return ' ';
    return _rows[_rows.size() - 1 - size_t(y)][size_t(x)];
}

void Strip::OnCreated() {
    GameObject& tiles = GameObject::Create("Tiles", &Object());
    for (int x = 0; x < Width(); ++x)
        for (int y = 0; y < int(_rows.size()); ++y) {
            const char drawn = At(x, y);
            if (drawn == ' ') continue;
            GameObject& tile = GameObject::Create("Tile", &tiles);
            // The position is the centre of the tile, so the tile in column 3 reaches from 3 to 4,
            // as GroundAt assumes.
            tile.SetPosition({float(x) + 0.5f, float(y) + 0.5f});
            TileVisual& visual = tile.Add<TileVisual>();
            visual.SetStyle("MeadowGround");
            if (drawn != '#') visual.SetShape(drawn == '/' ? TileShape::RampRight : TileShape::RampLeft);
        }
    Visual& background = GameObject::Create("Background", &Object()).Add<Visual>();
    background.SetAsset("Meadow");
    background.SetBounds({{}, {1000, 1000, 1}});
}

float Strip::GroundAt(float x) const {
    const int column = int(std::floor(x));
    const float along = x - float(column);
    // Takes the first character found from y = 8 downwards; anything drawn higher, such as the
    // blocks at y = 10, isn't ground. A '#' at y = 3 gives 4. A quarter into a cell at y = 5, '/'
    // gives 5.25 and '\' gives 5.75.
    for (int y = 8; y >= 0; --y) {
        const char drawn = At(column, y);
        if (drawn == '#') return float(y + 1);
        if (drawn != ' ') return float(y) + (drawn == '/' ? along : 1 - along);
    }
    // A column without ground, or outside the strip, is this low so that it counts as a hole for a
    // runner at any height of the strip.
    return -5;
}

}  // namespace Orvanta
