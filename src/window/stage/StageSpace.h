#pragma once

#include <QtGui/QColor>
#include <QtGui/QQuaternion>
#include <QtGui/QVector3D>

#include "core/Color.h"
#include "core/Quaternion.h"

// Conversions from the world, where z points away from the viewer and a cell is 1, to the stage, where z
// points towards the viewer and a cell is 100.

namespace Orvanta {

inline constexpr float StageUnits = 100;

inline QVector3D ToStage(Vector3 place) {
    return QVector3D(place.x, place.y, -place.z) * StageUnits;
}
inline QQuaternion ToStage(Quaternion turn) {
    return {turn.w, -turn.x, -turn.y, turn.z};
}
inline QVector3D ToStageScale(Vector3 scale) {
    return {scale.x, scale.y, scale.z};
}
inline QColor ToStage(Color color) {
    return QColor::fromRgbF(color.r, color.g, color.b, color.a);
}

}  // namespace Orvanta
