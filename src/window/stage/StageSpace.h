#pragma once

#include <QtGui/QColor>
#include <QtGui/QQuaternion>
#include <QtGui/QVector3D>

#include "core/Color.h"
#include "core/Quaternion.h"

// Out of the world, where z leads away from the viewer and a cell is 1, into the stage, where z comes towards the
// viewer and a cell is 100. Nothing else converts.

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
