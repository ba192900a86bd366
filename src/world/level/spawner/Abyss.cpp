#include <algorithm>
#include <limits>

#include "assets/Assets.h"
#include "collision/Collider.h"
#include "level/spawner/LevelSpawner.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"

namespace Orvanta {

namespace {

// The range of cells that a map's ground and objects use, including the ends of rails and the paths of moving
// platforms.
class Extent {
public:
    explicit Extent(const UserLevelData& map) {
        for (const ChunkSave& chunk : map.ChunkSaves) AddAll(chunk.TileSaves);
        AddAll(map.WireSaves);
        AddAll(map.ClimbSaves);
        ForEachKind(map, [this](InteractionType, const auto& saves) { AddAll(saves); });
        for (const UserInteractionRailSave& rail : map.InteractionRailSaves) Add(rail.TargetGrid);
        for (const UserMovingPlatformSave& platform : map.MovingPlatformSaves)
            for (const Grid offset : platform.PathInfos)
                Add({platform.Grid.X + offset.X, platform.Grid.Y + offset.Y});
    }
    bool IsEmpty() const { return Left > Right; }

    int Left = std::numeric_limits<int>::max(), Right = std::numeric_limits<int>::min();
    int Bottom = std::numeric_limits<int>::max();

private:
    template <class Save>
    void AddAll(const std::vector<Save>& saves) {
        for (const Save& save : saves) Add(save.Grid);
    }
    void Add(Grid cell) {
        Left = std::min(Left, cell.X);
        Right = std::max(Right, cell.X);
        Bottom = std::min(Bottom, cell.Y);
    }
};

}  // namespace

// Places a deadly area far below the map, so that runners who leave the map over its walls or through a hole
// don't fall forever.
void LevelSpawner::SpawnAbyss(const UserLevelData& levelData) {
    const Extent map(levelData);
    if (map.IsEmpty()) return;
    // The deadly area is wider than the map by `extraWidth` on each side. Runners who leave the map can't fly
    // farther to the side before they have fallen to the height of the area.
    constexpr float distanceBelow = 20, extraWidth = 200;
    GameObject& abyss = Assets().Load<Template>("templates/level/abyss")->Create(_levelPool.Get());
    BoxCollider& box = *abyss.Get<BoxCollider>();
    box.SetSize({float(map.Right - map.Left) + 2 * extraWidth, box.Size().y});
    abyss.SetPosition(
        {float(map.Left + map.Right) / 2, float(map.Bottom) - distanceBelow - box.Size().y / 2});
}

}  // namespace Orvanta
