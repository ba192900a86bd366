/*
 * Paints a map in flat colours and encodes the picture as PNG. The constructor gathers the
 * occupied cells and their bounds, then builds a dense grid for fast lookups and the scale that
 * fits the map into the picture. Paint averages 16 samples for each pixel, and each sample is
 * converted from pixels to cells and coloured by the tile it hits. The grid can only be built once
 * all cells are added, because its indices depend on the bounds.
 */
#include "Thumbnail.h"

#include <png.h>

#include <algorithm>
#include <limits>
#include <map>
#include <stdexcept>

#include "core/Color.h"

namespace Orvanta {

namespace {

constexpr int Width = 455, Height = 256, Margin = 8;
// Samples per pixel in each direction, because most cells aren't a whole number of pixels wide.
constexpr int Samples = 4;

constexpr Color SkyTop{0.42f, 0.75f, 0.95f}, SkyBottom{0.85f, 0.95f, 0.98f};
constexpr Color Earth{0.80f, 0.58f, 0.37f}, Depths{0.62f, 0.40f, 0.42f}, Grass{0.42f, 0.78f, 0.33f};
constexpr Color Wire{0.98f, 0.80f, 0.20f}, Climb{0.48f, 0.36f, 0.70f};
constexpr Color Object{0.93f, 0.33f, 0.36f};

class Painter {
public:
    explicit Painter(const UserLevelData& map) {
        for (const ChunkSave& chunk : map.ChunkSaves)
            for (const TileSave& tile : chunk.TileSaves) Add(tile.Grid, tile.TileType, nullptr);
        // Later additions replace earlier ones in the same cell, so these objects hide the ground,
        // and item boxes hide wires. As blocks, they fill their whole cell.
        for (const WireSave& wire : map.WireSaves) Add(wire.Grid, TileBlockType::Block, &Wire);
        for (const ClimbSave& climb : map.ClimbSaves) Add(climb.Grid, TileBlockType::Block, &Climb);
        for (const UserItemBoxSave& box : map.ItemBoxSaves) Add(box.Grid, TileBlockType::Block, &Object);

        _columns = _right - _left + 1;
        _grid.resize(size_t(_columns) * size_t(_top - _bottom + 1));
        for (const auto& [at, tile] : _tiles) _grid[IndexOf(at.first, at.second)] = &tile;

        const float across = float(_columns), up = float(_top - _bottom + 1);
        // The smaller scale wins, so that both directions fit. A map of 100 by 20 cells gets
        // min(439 / 100, 240 / 20) = 4.39 pixels per cell.
        _scale = std::min((Width - 2 * Margin) / across, (Height - 2 * Margin) / up);
        // Half of the spare space goes to each side. At 4.39 pixels per cell the picture is 103.6
        // cells wide, so a map of 100 cells starts 1.8 cells from the left. The 1 is added because
        // the top row's upper edge lies one cell above its coordinate.
        _corner = {
            float(_left) - (Width / _scale - across) / 2, float(_top) + 1 + (Height / _scale - up) / 2};
    }

    std::string Paint() const {
        // Three bytes per pixel, row by row from the top, which is the layout that ToPng passes
        // on.
        std::vector<uint8_t> pixels;
        for (int y = 0; y < Height; ++y)
            for (int x = 0; x < Width; ++x)
                for (const float channel : PixelAt(x, y))
                    pixels.push_back(uint8_t(std::lround(channel * 255)));
        return ToPng(pixels);
    }

private:
    struct Tile {
        TileBlockType Type;
        const Color* OwnColor;  // nullptr for the ground
    };

    void Add(Grid at, TileBlockType type, const Color* ownColor) {
        _tiles[{at.X, at.Y}] = {type, ownColor};
        _left = std::min(_left, at.X);
        _right = std::max(_right, at.X);
        _bottom = std::min(_bottom, at.Y);
        _top = std::max(_top, at.Y);
    }
    // Returns nullptr for empty cells and outside of the bounds, where IndexOf would be wrong.
    // Callers rely on this when they ask for the row above the top.
    const Tile* Find(int x, int y) const {
        const bool isInside = x >= _left && x <= _right && y >= _bottom && y <= _top;
        return isInside ? _grid[IndexOf(x, y)] : nullptr;
    }
    size_t IndexOf(int x, int y) const { return size_t(y - _bottom) * size_t(_columns) + size_t(x - _left); }

    std::array<float, 3> PixelAt(int x, int y) const {
        std::array<float, 3> sum{};
        for (int i = 0; i < Samples * Samples; ++i) {
            const int column = i % Samples, row = i / Samples;
            // Samples lie at 1/8, 3/8, 5/8 and 7/8 of the pixel, in both directions.
            const float right = float(x) + (float(column) + 0.5f) / Samples;
            const float down = float(y) + (float(row) + 0.5f) / Samples;
            // Down is subtracted because y grows downwards in the picture but upwards in the map.
            const Color color = ColorAt({_corner.x + right / _scale, _corner.y - down / _scale});
            sum[0] += color.r;
            sum[1] += color.g;
            sum[2] += color.b;
        }
        for (float& channel : sum) channel /= Samples * Samples;
        return sum;
    }

    // Outside of the map, the tiles at its edges are repeated.
    Color ColorAt(Vector2 point) const {
        const int x = std::clamp(int(std::floor(point.x)), _left, _right);
        // Rows are only limited at the bottom. Above the map, Find returns nullptr, which gives
        // sky.
        const int row = int(std::floor(point.y)), y = std::max(row, _bottom);
        const Vector2 inside{
            std::clamp(point.x - float(x), 0.f, 1.f), std::clamp(point.y - float(y), 0.f, 1.f)};
        const Tile* tile = Find(x, y);
        if (!tile || !Covers(tile->Type, inside)) return Sky(point.y);
        if (tile->OwnColor) return *tile->OwnColor;
        // Grass is 0.6 cells thick and follows slopes. Rows repeated below the map get none.
        if (row == y && IsOpenAbove(*tile, x, y) && HeightAbove(tile->Type, inside) < 0.6f) return Grass;
        // Two tiles above and one row below the map's bottom make a depth of 3, halfway between
        // the colours.
        return Lerp(Earth, Depths, std::min(1.f, float(DepthOf(x, y) + y - row) / 6));
    }
    Color Sky(float y) const {
        return Lerp(
            SkyBottom, SkyTop, std::clamp((y - float(_bottom)) / float(_top - _bottom + 1), 0.f, 1.f));
    }

    // Inside goes from (0, 0) at the lower left to (1, 1) at the upper right. Ramps are filled
    // below their diagonal and eaves above it.
    static bool Covers(TileBlockType type, Vector2 inside) {
        switch (type) {
            case TileBlockType::RampLeft:
                return inside.y < inside.x;
            case TileBlockType::RampRight:
                return inside.y < 1 - inside.x;
            case TileBlockType::EaveLeft:
                return inside.y > 1 - inside.x;
            case TileBlockType::EaveRight:
                return inside.y > inside.x;
            default:
                return true;
        }
    }
    // Returns the distance from a point in a tile up to the tile's surface.
    static float HeightAbove(TileBlockType type, Vector2 inside) {
        const float surface = type == TileBlockType::RampLeft    ? inside.x
                              : type == TileBlockType::RampRight ? 1 - inside.x
                                                                 : 1;
        return surface - inside.y;
    }
    // Anything above counts, so ground under an item box has no grass either.
    bool IsOpenAbove(const Tile& tile, int x, int y) const {
        const bool isCeiling = tile.Type == TileBlockType::EaveLeft || tile.Type == TileBlockType::EaveRight;
        const Tile* above = Find(x, y + 1);
        return !isCeiling && !above;
    }
    int DepthOf(int x, int y) const {
        // Stops at 6, where the colour no longer changes.
        int depth = 0;
        while (depth < 6 && Find(x, y + depth + 1)) ++depth;
        return depth;
    }

    static std::string ToPng(const std::vector<uint8_t>& pixels) {
        png_image image{
            .version = PNG_IMAGE_VERSION, .width = Width, .height = Height, .format = PNG_FORMAT_RGB};
        // This is an upper limit. Writing sets size to the real length, to which the string is cut
        // afterwards.
        png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
        std::string png(size, '\0');
        if (!png_image_write_to_memory(&image, png.data(), &size, false, pixels.data(), 0, nullptr))
            throw std::runtime_error(image.message);
        png.resize(size);
        return png;
    }

    // A std::map never moves its elements, so the pointers in _grid stay valid.
    std::map<std::pair<int, int>, Tile> _tiles;
    std::vector<const Tile*> _grid;  // the tiles by row and column, because each pixel looks up several tiles
    int _columns = 0;
    // The bounds start reversed, so that the first Add sets all four. The next line reads these
    // two, so they must be declared first.
    int _left = std::numeric_limits<int>::max(), _right = std::numeric_limits<int>::min();
    int _bottom = _left, _top = _right;
    float _scale;     // pixels per cell
    Vector2 _corner;  // the upper left corner of the picture, in cells
};

}  // namespace

std::string DrawThumbnail(const UserLevelData& map) {
    return Painter(map).Paint();
}

}  // namespace Orvanta
