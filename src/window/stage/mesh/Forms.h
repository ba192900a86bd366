#pragma once

#include <QtGui/QVector2D>
#include <QtGui/QVector3D>
#include <vector>

#include "stage/mesh/Mesh.h"

// Functions for basic forms and smooth curves. `edgeRadius` is the radius of the edges of a form.

namespace Orvanta::Forms {

// With the maximum `edgeRadius`, half of the shortest side, a cube becomes a ball, and a longer box a pill.
void AddRoundBox(Mesh& mesh, QVector3D size, float edgeRadius);
void AddBall(Mesh& mesh, QVector3D size);
void AddDome(Mesh& mesh, QVector3D wholeBallSize);  // the upper half of a ball, open at the bottom

// Turns a profile around the y axis, as on a lathe. The points of the profile are (distance from the axis,
// height), from the top down.
void AddSurfaceOfRevolution(Mesh& mesh, const std::vector<QVector2D>& profileFromTop);

// Adds a flat plate. The points of its outline run counter-clockwise.
void AddPlate(Mesh& mesh, const std::vector<QVector2D>& outline, float thickness, float edgeRadius);

// Adds a tube along `path`. The radii are spread evenly over the points of the path, so there can be fewer
// radii than points.
void AddTube(Mesh& mesh, const std::vector<QVector3D>& path, const std::vector<float>& radii);

// These functions return points on a smooth curve through the given points. Each section of the curve, from
// one given point to the next, has `pointsPerSection` points. The curve of an outline is closed.
std::vector<QVector2D> SmoothPath(const std::vector<QVector2D>& points, int pointsPerSection);
std::vector<QVector3D> SmoothPath(const std::vector<QVector3D>& points, int pointsPerSection);
std::vector<QVector2D> SmoothOutline(const std::vector<QVector2D>& points, int pointsPerSection);

}  // namespace Orvanta::Forms
