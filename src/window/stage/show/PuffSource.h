#pragma once

#include <QtCore/QObject>
#include <QtGui/QColor>
#include <QtGui/QVector3D>

namespace Orvanta {

// Emits particles, such as dust, sparks or bubbles. They start at the part of a model that contains the
// PuffSource. From then on, they no longer move with the model. Their movement follows the game's time.
class PuffSource : public QObject {
    Q_OBJECT
    Q_PROPERTY(float burst MEMBER Burst)  // how many are emitted when the model appears
    Q_PROPERTY(float rate MEMBER Rate)    // how many are emitted per second while it is `on`
    Q_PROPERTY(bool on MEMBER On)
    Q_PROPERTY(float life MEMBER Life)          // seconds
    Q_PROPERTY(float size MEMBER Size)          // diameter
    Q_PROPERTY(QVector3D area MEMBER Area)      // the maximum distance from the part's position at the start
    Q_PROPERTY(QVector3D speed MEMBER Speed)    // per second, along the part's axes
    Q_PROPERTY(QVector3D spread MEMBER Spread)  // the maximum random difference from `speed`
    Q_PROPERTY(float weight MEMBER Weight)      // acceleration downwards; below 0, they rise
    Q_PROPERTY(float drag MEMBER Drag)          // the share of the speed that is lost per second
    Q_PROPERTY(QColor color MEMBER Tint)
    Q_PROPERTY(float glow MEMBER Glow)

public:
    float Burst = 0, Rate = 0;
    bool On = true;
    float Life = 0.5f, Size = 20;
    QVector3D Area, Speed, Spread;
    float Weight = 0, Drag = 0.9f;
    QColor Tint = Qt::white;
    float Glow = 0;
};

}  // namespace Orvanta
