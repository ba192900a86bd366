#pragma once

#include <QtCore/QVariant>
#include <QtGui/QColor>
#include <QtGui/QVector3D>
#include <QtQml/QQmlEngine>

#include "stage/mesh/Mesh.h"

// The shapes that a model's parts are put together from, as QML names them: BallShape, BoxShape, ...

namespace Orvanta {

class Shape : public QObject {
    Q_OBJECT
    Q_PROPERTY(QVector3D at MEMBER _at NOTIFY changed)
    Q_PROPERTY(QVector3D turn MEMBER _turn NOTIFY changed)  // degrees about x, y and z
    Q_PROPERTY(QVector3D size MEMBER _size NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER _color NOTIFY changed)
    Q_PROPERTY(
        QVariantList colors MEMBER _colors NOTIFY changed)  // runs through them from its foot to its top
    Q_PROPERTY(float glow MEMBER _glow NOTIFY changed)      // 1 shines by itself, whatever the light
    Q_PROPERTY(float taper MEMBER _taper NOTIFY changed)    // how wide the top is; 1 is as wide as the rest
    Q_PROPERTY(bool twin MEMBER _twin NOTIFY changed)       // once more on the other side of z = 0
    Q_PROPERTY(bool outlined MEMBER _outlined NOTIFY changed)

public:
    void AddTo(Mesh& mesh, bool outlined) const;
    float Front() const { return _at.z() + _size.z() / 2; }

Q_SIGNALS:
    void changed();

protected:
    virtual void Build(Mesh& mesh) const = 0;

    QVector3D _at, _turn, _size{100, 100, 100};
    QColor _color = Qt::white;
    QVariantList _colors;
    float _glow = 0, _taper = 1;
    bool _twin = false, _outlined = true;
};

class BallShape : public Shape {
    Q_OBJECT
    void Build(Mesh& mesh) const override;
};

// The upper half of a ball that stands on its place: a hill, of which nobody sees the rest.
class DomeShape : public Shape {
    Q_OBJECT
    void Build(Mesh& mesh) const override;
};

class BoxShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(float round MEMBER _round NOTIFY changed)  // radius of its edges
    void Build(Mesh& mesh) const override;
    float _round = 10;
};

// Turned on a lathe: [[distance from the axis, height], ...] from the top down.
class TurnedShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(QVariantList profile MEMBER _profile NOTIFY changed)
    Q_PROPERTY(bool smooth MEMBER _smooth NOTIFY changed)
    void Build(Mesh& mesh) const override;
    QVariantList _profile;
    bool _smooth = true;
};

// Cut out of a sheet that is size.z thick: [[x, y], ...] counter-clockwise, all of it in sight of the centre.
class PlateShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(QVariantList outline MEMBER _outline NOTIFY changed)
    Q_PROPERTY(bool smooth MEMBER _smooth NOTIFY changed)
    Q_PROPERTY(float round MEMBER _round NOTIFY changed)
    void Build(Mesh& mesh) const override;
    QVariantList _outline;
    bool _smooth = true;
    float _round = 6;
};

// Bent along a curve: [[x, y, z], ...], as thick as `radii` say from its start to its end.
class TubeShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(QVariantList path MEMBER _path NOTIFY changed)
    Q_PROPERTY(QVariantList radii MEMBER _radii NOTIFY changed)
    void Build(Mesh& mesh) const override;
    QVariantList _path, _radii{8};
};

}  // namespace Orvanta
