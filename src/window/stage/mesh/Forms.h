#pragma once

#include <QtGui/QVector2D>
#include <QtGui/QVector3D>
#include <vector>

#include "stage/mesh/Mesh.h"

// The forms that shapes are made of, each around its own centre. `round` is the radius of edges.

namespace Orvanta::Forms {

// As round as it is large it is a ball, an egg or a pill.
void AddRoundBox(Mesh& mesh, QVector3D size, float round);
void AddBall(Mesh& mesh, QVector3D size);
void AddDome(Mesh& mesh, QVector3D size);  // its upper half, open below

// An outline of distances from the axis (x) and heights (y), from the top down, turned around that axis.
void AddTurned(Mesh& mesh, const std::vector<QVector2D>& profile);

// An outline, counter-clockwise, cut out of a thick sheet.
void AddPlate(Mesh& mesh, const std::vector<QVector2D>& outline, float thickness, float round);

// Through these points, each with its own radius.
void AddTube(Mesh& mesh, const std::vector<QVector3D>& path, const std::vector<float>& radii);

// More points on a curve that goes through the given ones.
std::vector<QVector2D> Smooth(const std::vector<QVector2D>& points, bool closed, int steps);
std::vector<QVector3D> Smooth(const std::vector<QVector3D>& points, bool closed, int steps);

}  // namespace Orvanta::Forms
