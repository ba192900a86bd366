/*
 * Checks the meshes that are built for forms and for level tiles. Most tests hand a mesh to
 * ExpectAllFacesOutwards, which compares the direction of each triangle with the normals stored at
 * its corners. The others check what a mesh costs in vertices or triangles, and how tapering moves
 * its points.
 */
#include "stage/mesh/Forms.h"

#include <gtest/gtest.h>

#include "stage/tiles/TileMesher.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {
namespace {

// Expects that all triangles face outwards. If they faced inwards, they would be invisible or black.
void ExpectAllFacesOutwards(const Mesh& mesh) {
    // An empty mesh would pass the check below without testing anything. A failure here leaves
    // only this function, and the calling test goes on.
    ASSERT_GT(mesh.Triangles().size(), 0u);
    int inwardTriangles = 0;
    for (const auto& [a, b, c] : mesh.Triangles()) {
        // The order of the corners decides which way this points: towards a viewer who sees them
        // counterclockwise. Its length is twice the area of the triangle.
        const QVector3D normal = QVector3D::crossProduct(b.Position - a.Position, c.Position - a.Position);
        // Triangles at the poles can be so thin that their normal is meaningless.
        if (normal.length() < 0.05f) continue;
        // The sum of the corner normals is enough, because only the sign matters. Zero counts as
        // wrong too, as the triangle would then stand at a right angle to its own shading.
        inwardTriangles += QVector3D::dotProduct(normal.normalized(), a.Normal + b.Normal + c.Normal) <= 0;
    }
    EXPECT_EQ(inwardTriangles, 0) << "of " << mesh.Triangles().size();
}

TEST(MeshForms, FaceOutwards) {
    // Listed counterclockwise, like the arrow below. Both outlines have inward corners, so they
    // can't simply be filled with a fan of triangles from any corner.
    const std::vector<QVector2D> star{
        {0, 24}, {-7, 8}, {-24, 6}, {-11, -6}, {-15, -22}, {0, -13}, {15, -22}, {11, -6}, {24, 6}, {7, 8}};
    const struct {
        const char* name;
        std::function<void(Mesh&)> add;
    } forms[] = {
        {"box",
            [](Mesh& mesh) {
                // The last number is the radius of the edges.
                Forms::AddRoundBox(mesh, {100, 60, 40}, 10);
            }},
        {"box with sharp edges",
            [](Mesh& mesh) {
                Forms::AddRoundBox(mesh, {100, 60, 40}, 0);
            }},
        {"pill",
            [](Mesh& mesh) {
                // The radius is far more than half of any side, so it has to be limited to what
                // fits.
                Forms::AddRoundBox(mesh, {20, 60, 20}, 99);
            }},
        {"egg",
            [](Mesh& mesh) {
                Forms::AddBall(mesh, {40, 60, 50});
            }},
        {"hill",
            [](Mesh& mesh) {
                Forms::AddDome(mesh, {900, 400, 300});
            }},
        {"hat",
            [](Mesh& mesh) {
                Forms::AddSurfaceOfRevolution(mesh, {{1, 50}, {20, 40}, {60, 0}, {50, -5}, {1, -5}});
            }},
        {"star", [&](Mesh& mesh) { Forms::AddPlate(mesh, star, 12, 4); }},
        {"arrow with a notch",
            [](Mesh& mesh) {
                Forms::AddPlate(mesh, {{-18, -30}, {-2, -30}, {24, 0}, {-2, 30}, {-18, 30}, {6, 0}}, 10, 0);
            }},
        {"rope",
            [](Mesh& mesh) {
                // Three points but only two radii: the tube gets thinner from 8 to 4 along its
                // whole path.
                Forms::AddTube(mesh, {{0, 0, 0}, {30, 40, 0}, {80, 40, 20}}, {8, 4});
            }},
    };
    for (const auto& form : forms) {
        // Names the form in failures, which are reported from within the shared function.
        SCOPED_TRACE(form.name);
        Mesh mesh;
        form.add(mesh);
        ExpectAllFacesOutwards(mesh);
        // Mirroring turns triangles inside out unless the order of their corners is reversed as
        // well. The original half is still in the mesh and is checked again with it.
        mesh.AddMirrored(0, 0);
        ExpectAllFacesOutwards(mesh);
    }
}

TEST(MeshForms, TubesAreAsSmoothIfTheyStartThin) {
    const std::vector<QVector3D> path{{0, 0, 0}, {0, 100, 0}};
    Mesh startsThin, startsThick;
    // The same tube in both directions, so the number of its sides may not depend on the radius at
    // its first point.
    Forms::AddTube(startsThin, path, {2, 20});
    Forms::AddTube(startsThick, path, {20, 2});
    EXPECT_EQ(startsThin.VertexCount(), startsThick.VertexCount());
}

TEST(MeshForms, TaperFromTheirLowestPoint) {
    Mesh mesh;
    const uint32_t bottom = mesh.Add({10, 100, 0}, {1, 0, 0}), top = mesh.Add({10, 200, 0}, {1, 0, 0}),
                   middle = mesh.Add({0, 150, 0}, {1, 0, 0});
    mesh.AddTriangle(bottom, top, middle);
    // Narrows the mesh towards its top, where half of the width is left. Measured from the lowest
    // point, at 100, the bottom keeps its 10 and the top gets 5. Measured from a height of 0, the
    // bottom would already be narrower.
    mesh.Taper(0, 0.5f);
    const auto triangle = mesh.Triangles().front();
    EXPECT_FLOAT_EQ(triangle[0].Position.x(), 10);
    EXPECT_FLOAT_EQ(triangle[1].Position.x(), 5);
}

// Places each shape beside each other one.
TEST(Tiles, FaceOutwardsBesideEachShape) {
    const TileStyle style;
    const TileShape shapes[] = {TileShape::Block, TileShape::RampLeft, TileShape::RampRight,
        TileShape::EaveLeft, TileShape::EaveRight};
    for (const TileShape left : shapes)
        for (const TileShape right : shapes) {
            // Tells the pair in failures: the tens are the left shape and the ones the right
            // shape.
            SCOPED_TRACE(int(left) * 10 + int(right));
            // The left tile stands on a block and the right one on nothing, so each shape is tried
            // with and without ground below it.
            const TileMesher::Shapes level{{{0, 0}, left}, {{1, 0}, right}, {{0, -1}, TileShape::Block}};
            // Gets the whole level before any tile is added, because the faces of a tile depend on
            // its neighbours.
            const TileMesher mesher(level, style);
            Mesh mesh;
            for (const auto& [cell, shape] : level) mesher.Add(mesh, cell);
            ExpectAllFacesOutwards(mesh);
        }
}

// Inner tiles must cost next to nothing, so that drawing a large level only costs its surface.
TEST(Tiles, InnerTilesAreFlat) {
    TileStyle style;
    // Stones would add triangles of their own and spoil the count.
    style.StoneShare = 0;
    TileMesher::Shapes level;
    // Surrounds the middle tile on all sides and at all corners, so no part of it is at the
    // surface.
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 3; ++y) level[{x, y}] = TileShape::Block;
    Mesh mesh;
    TileMesher(level, style).Add(mesh, {1, 1});
    // A single flat square.
    EXPECT_EQ(mesh.Triangles().size(), 2u);
}

}  // namespace
}  // namespace Orvanta
