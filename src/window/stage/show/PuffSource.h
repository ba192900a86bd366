#pragma once

#include <QtCore/QObject>
#include <QtGui/QColor>
#include <QtGui/QVector3D>

namespace Orvanta {

// Lets small round things fly from the part of a model that it lies in: dust, sparks, bubbles. They stay in the
// world when the model goes on, and live by the game's time.
class PuffSource : public QObject {
    Q_OBJECT
    Q_PROPERTY(float burst MEMBER Burst)  // so many at once, when the model appears
    Q_PROPERTY(float rate MEMBER Rate)    // and so many a second, as long as it is on
    Q_PROPERTY(bool on MEMBER On)
    Q_PROPERTY(float life MEMBER Life)          // seconds
    Q_PROPERTY(float size MEMBER Size)          // across
    Q_PROPERTY(QVector3D area MEMBER Area)      // where they begin, around the part's own place
    Q_PROPERTY(QVector3D speed MEMBER Speed)    // a second, along the part's axes
    Q_PROPERTY(QVector3D spread MEMBER Spread)  // up to so much more or less
    Q_PROPERTY(float weight MEMBER Weight)      // pulls down; below 0 they rise
    Q_PROPERTY(float drag MEMBER Drag)          // share of the speed that is lost in a second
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
