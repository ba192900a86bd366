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
    // Adds two copies of the mesh, one to the left and one to the right at this distance. 0 means no copies.
    Q_PROPERTY(float repeatEvery MEMBER _copyDistance)
    Q_PROPERTY(int row MEMBER _countInRow NOTIFY rowChanged)  // number of copies side by side, one cell apart

Q_SIGNALS:
    void rowChanged();

private:
    void componentComplete() override;
    void Rebuild();
    void ScheduleRebuild();

    QObject* _part = nullptr;
    bool _outlined = true, _scenery = false;
    float _copyDistance = 0;
    int _countInRow = 1;
    bool _isRebuildScheduled = false;
};

}  // namespace Orvanta
