#pragma once

#include <QtQuick3D/QQuick3DGeometry>

namespace Orvanta {

// One mesh of all the shapes that lie in a part of a model. It follows their changes, colours too; what changes
// all the time is better done by moving the part or by its material.
class Solid : public QQuick3DGeometry {
    Q_OBJECT
    Q_PROPERTY(QObject* of MEMBER _of)
    Q_PROPERTY(bool outlined MEMBER _outlined)
    Q_PROPERTY(bool scenery MEMBER _scenery)           // far behind the track
    Q_PROPERTY(float repeatEvery MEMBER _repeatEvery)  // once more on the left and on the right, so far away
    Q_PROPERTY(int row MEMBER _row NOTIFY rowChanged)  // so many times, each a cell further to the right

Q_SIGNALS:
    void rowChanged();

private:
    void componentComplete() override;
    void Build();

    QObject* _of = nullptr;
    bool _outlined = true, _scenery = false;
    float _repeatEvery = 0;
    int _row = 1;
    bool _stale = false;
};

}  // namespace Orvanta
