#pragma once

#include "stage/mesh/MeshGeometry.h"

namespace Orvanta {

// The mesh of all shapes in a part of a model. Whenever a shape changes, the whole mesh is rebuilt, even for
// a new colour. So animations should move the part or change its material instead.
class PartGeometry : public MeshGeometry {
    Q_OBJECT
    Q_PROPERTY(QObject* shapesOf MEMBER _part)
    Q_PROPERTY(bool outlined MEMBER _outlined)
    Q_PROPERTY(bool scenery MEMBER _scenery)  // the part is far behind the track and can be coarser
    // The width of a landscape that is repeated at its left and its right end, in stage units. 0 means that
    // it isn't repeated.
    Q_PROPERTY(float repeatEvery MEMBER _landscapeWidth)
    // For parts that are as long as several cells, such as a conveyor belt. The shapes describe the first
    // cell, and are repeated to its right until there are this many cells.
    Q_PROPERTY(int row MEMBER _cellsInRow NOTIFY rowChanged)

Q_SIGNALS:
    void rowChanged();

private:
    void componentComplete() override;
    void Rebuild();
    void ScheduleRebuild();

    QObject* _part = nullptr;
    bool _outlined = true, _scenery = false;
    float _landscapeWidth = 0;
    int _cellsInRow = 1;
    bool _isRebuildScheduled = false;
};

}  // namespace Orvanta
