#pragma once

#include <QtQuick3D/QQuick3DGeometry>

namespace Orvanta {

// The mesh of all shapes in a part of a model. The mesh is rebuilt when a shape changes, even if only its
// colour does. So animations should move the part or change its material instead.
class PartGeometry : public QQuick3DGeometry {
    Q_OBJECT
    Q_PROPERTY(QObject* shapesOf MEMBER _part)
    Q_PROPERTY(bool outlined MEMBER _outlined)
    Q_PROPERTY(bool scenery MEMBER _scenery)  // the part is far behind the track and can be coarser
    // If it isn't 0, a copy is added at this distance on the left, and another one on the right.
    Q_PROPERTY(float repeatEvery MEMBER _repeatEvery)
    Q_PROPERTY(int row MEMBER _row NOTIFY rowChanged)  // number of copies side by side, one cell apart

Q_SIGNALS:
    void rowChanged();

private:
    void componentComplete() override;
    void Rebuild();
    void ScheduleRebuild();

    QObject* _part = nullptr;
    bool _outlined = true, _scenery = false;
    float _repeatEvery = 0;
    int _row = 1;
    bool _isRebuildScheduled = false;
};

}  // namespace Orvanta
