#pragma once

#include <QtGui/QColor>
#include <QtGui/QQuaternion>
#include <QtGui/QVector3D>

#include "core/Color.h"
#include "core/Quaternion.h"

// Conversions from the world, where z points away from the viewer and a cell is 1, to the stage, where z
// points towards the viewer and a cell is 100.

namespace Orvanta {

inline constexpr float StageUnits = 100;  // in a cell

inline QVector3D ToStage(Vector3 position) {
    return QVector3D(position.x, position.y, -position.z) * StageUnits;
}
inline QQuaternion ToStage(Quaternion rotation) {
    return {rotation.w, -rotation.x, -rotation.y, rotation.z};
}
inline QVector3D ToStageScale(Vector3 scale) {
    return {scale.x, scale.y, scale.z};
}
inline QColor ToStageColor(Color color) {
    return QColor::fromRgbF(color.r, color.g, color.b, color.a);
}

}  // namespace Orvanta
