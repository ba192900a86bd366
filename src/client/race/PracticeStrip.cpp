/*
 * Turns a text drawing into a small level: each character other than a space or the start becomes
 * a tile under a common parent, and decides its shape, collider and tag. The drawing is read from
 * the top row down while y falls, so the level looks like the text. The caller gets the start
 * object, not the parent of the tiles.
 */
#include "race/PracticeStrip.h"

#include <string_view>

#include "collision/Collider.h"
#include "objects/GameObject.h"
#include "show/TileVisual.h"
#include "show/Visual.h"

namespace Orvanta {

// '#' is ground, '/' and '\' are ramps, 'w' can be grappled, '|' climbed, 'S' is the start.
static constexpr std::string_view Rows[] = {
    "##                                                                                                ##",
    "##                                                                                                ##",
    "##                                           wwwwwwwwwwwwwwwwww                                   ##",
    "##                                                                                                ##",
    "##                                                                                                ##",
    "##                                                                        ||                      ##",
    "##                                                                        ||                      ##",
    "##                                                                        ||   ||#######          ##",
    "##                   ###                                                  ||   ||                 ##",
    "##                                /##\\                                    ||   ||                 ##",
    "##          ##                   /####\\                                        ||                 ##",
    "##   S      ##     #########    /######\\                                       ||                 ##",
    "####################################################################################################",
    "####################################################################################################",
    "####################################################################################################",
    "####################################################################################################",
};

GameObject& BuildPracticeStrip() {
    GameObject& strip = GameObject::Create("Strip");
    GameObject& start = GameObject::Create("Start", &strip);
    start.SetRotation(Quaternion::Look({1, 0}));
    // The centre of the top row. With 16 rows this is 15.5, and the last row ends up at 0.5, so
    // the lower edge of the drawing lies at y = 0.
    float y = float(std::size(Rows)) - 0.5f;
    for (const std::string_view row : Rows) {
        for (size_t x = 0; x < row.size(); ++x) {
            const Vector3 at{float(x) + 0.5f, y};
            // The start sits on the lower edge of its cell, not in the centre. The S in the
            // twelfth row has its centre at (5.5, 4.5), so the start is at (5.5, 4), which is
            // exactly the top of the ground below.
            if (row[x] == 'S') start.SetPosition(at - Vector3{0, 0.5f});
            if (row[x] == ' ' || row[x] == 'S') continue;
            GameObject& tile = GameObject::Create("Tile", &strip);
            tile.SetPosition(at);
            tile.SetLayer("Ground");
            TileVisual& visual = tile.Add<TileVisual>();
            visual.SetStyle("MeadowGround");
            if (row[x] == '/' || row[x] == '\\') {
                visual.SetShape(row[x] == '/' ? TileShape::RampRight : TileShape::RampLeft);
                // The sign of the width tells the two slopes apart, and must agree with the shape
                // chosen above.
                tile.Add<RampCollider>().SetSize({row[x] == '/' ? 1.f : -1.f, 1});
            } else {
                tile.Add<BoxCollider>();
                // The tag comes on top of the box collider and the Ground layer, so these tiles
                // are solid like the others.
                if (row[x] == 'w') tile.SetTag("WireArea");
                if (row[x] == '|') tile.SetTag("WallArea");
            }
        }
        --y;
    }
    Visual& background = GameObject::Create("Background", &strip).Add<Visual>();
    background.SetAsset("Meadow");
    background.SetBounds({{}, {1000, 1000, 1}});
    return start;
}

}  // namespace Orvanta
