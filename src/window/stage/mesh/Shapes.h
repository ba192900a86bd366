#pragma once

#include <QtCore/QVariant>
#include <QtGui/QColor>
#include <QtGui/QVector3D>
#include <QtQml/QQmlEngine>

#include "stage/mesh/Mesh.h"

// The QML types for the shapes in the parts of a model: BallShape, BoxShape, ...

namespace Orvanta {

// A solid shape with its position, size and colour.
class Shape : public QObject {
    Q_OBJECT
    Q_PROPERTY(QVector3D at MEMBER _at NOTIFY changed)
    Q_PROPERTY(QVector3D turn MEMBER _turn NOTIFY changed)  // degrees about x, y and z
    Q_PROPERTY(QVector3D size MEMBER _size NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER _color NOTIFY changed)
    // A gradient from the bottom to the top, which replaces `color`.
    Q_PROPERTY(QVariantList colors MEMBER _gradient NOTIFY changed)
    Q_PROPERTY(float glow MEMBER _glow NOTIFY changed)    // from 0, lit like other shapes, to 1, fully bright
    Q_PROPERTY(float taper MEMBER _taper NOTIFY changed)  // the width of the top relative to the bottom
    Q_PROPERTY(bool twin MEMBER _hasMirroredCopy NOTIFY changed)  // adds a copy on the other side of z = 0
    Q_PROPERTY(bool outlined MEMBER _outlined NOTIFY changed)

public:
    // Adds the shape to the mesh of its part. The shape gets an outline only if `outlined` is true for both
    // the part and the shape.
    void AddTo(Mesh& mesh, bool isPartOutlined) const;
    // Returns the z of the shape's front, as if the shape weren't turned.
    float Front() const { return _at.z() + _size.z() / 2; }

Q_SIGNALS:
    void changed();

protected:
    virtual void Build(Mesh& mesh) const = 0;

    QVector3D _at, _turn, _size{100, 100, 100};
    QColor _color = Qt::white;
    QVariantList _gradient;
    float _glow = 0, _taper = 1;
    bool _hasMirroredCopy = false, _outlined = true;
};

class BallShape : public Shape {
    Q_OBJECT
    void Build(Mesh& mesh) const override;
};

// The upper half of a ball, such as a hill. `at` is the centre of its base, and `size` is the size of the
// whole ball.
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

// A shape that is round about its vertical axis, like a hat or a bottle. `profile` is [[distance from the
// axis, height], ...] from the top down.
class TurnedShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(QVariantList profile MEMBER _profile NOTIFY changed)
    Q_PROPERTY(bool smooth MEMBER _smooth NOTIFY changed)
    void Build(Mesh& mesh) const override;
    QVariantList _profile;
    bool _smooth = true;
};

// A flat plate that is size.z thick. `outline` is [[x, y], ...], counter-clockwise.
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

// A tube along a smooth curve through `path`, which is [[x, y, z], ...]. `radii` are spread evenly over these
// points, so there can be fewer radii than points.
class TubeShape : public Shape {
    Q_OBJECT
    Q_PROPERTY(QVariantList path MEMBER _path NOTIFY changed)
    Q_PROPERTY(QVariantList radii MEMBER _radii NOTIFY changed)
    void Build(Mesh& mesh) const override;
    QVariantList _path, _radii{8};
};

}  // namespace Orvanta
