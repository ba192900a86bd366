#pragma once

#include <QtCore/QVariant>
#include <QtQml/QQmlPropertyMap>
#include <map>
#include <vector>

namespace Orvanta {

// What a model's animator is doing: the clip that plays and, while that fades in, the one before it.
struct Act {
    Q_GADGET
    Q_PROPERTY(QString clip MEMBER Clip)
    Q_PROPERTY(double time MEMBER Time)  // share of the clip that has passed; loops count on from 1
    Q_PROPERTY(QString lastClip MEMBER LastClip)
    Q_PROPERTY(double lastTime MEMBER LastTime)
    Q_PROPERTY(double blend MEMBER Blend)  // how much of the new clip shows

public:
    QString Clip, LastClip;
    double Time = 0, LastTime = 0, Blend = 1;

    friend bool operator==(const Act&, const Act&) = default;
};

// Turns what an animator does into the angles and places of a model's parts. Clips give each of these by name:
//
//     Motion {
//         act: toy.act
//         names: "arm leg"
//         clips: ({
//             Run:  { arm: [40, 0, -40, 0] },              // goes round: evenly spread over the clip
//             Leap: { arm: [[0, 0], [0.2, 150], [1, 90]] } // goes through once: [share of the clip, value]
//         })
//     }
//     Part { eulerRotation.z: motion.arm }
//
// What a clip leaves out is 0 in it. `own` has clips that only this model has, or has otherwise.
class Motion : public QQmlPropertyMap {
    Q_OBJECT
    Q_PROPERTY(QVariant act READ GetAct WRITE SetAct)
    Q_PROPERTY(QString names READ Names WRITE SetNames)
    Q_PROPERTY(QString circles MEMBER _circles)  // those that go full circle, and fade the short way round
    Q_PROPERTY(QVariantMap clips READ Clips WRITE SetClips)
    Q_PROPERTY(QVariantMap own READ Own WRITE SetOwn)
    Q_PROPERTY(QVariantMap amounts READ Amounts WRITE SetAmounts)  // how much of each value this model takes

public:
    explicit Motion(QObject* parent = nullptr);

private:
    struct Key {
        float At, Value;
    };
    struct Track {
        size_t value;  // index into _names
        bool round;
        std::vector<Key> keys;
    };
    using Clip = std::vector<Track>;

    QVariant GetAct() const { return QVariant::fromValue(_act); }
    void SetAct(const QVariant& act);
    QString Names() const { return _names.join(' '); }
    void SetNames(const QString& names);
    QVariantMap Clips() const { return _source; }
    void SetClips(const QVariantMap& clips);
    QVariantMap Own() const { return _own; }
    void SetOwn(const QVariantMap& clips);
    QVariantMap Amounts() const { return _amounts; }
    void SetAmounts(const QVariantMap& amounts);

    static float Sample(const Track& track, double time);
    std::vector<float> ValuesOf(const QString& clip, double time) const;
    void Read(const QVariantMap& clips);
    void Show();

    Act _act;
    QVariantMap _source, _own, _amounts;
    std::map<QString, Clip> _clips;
    QStringList _names;
    QString _circles;
    std::vector<float> _shown;
};

}  // namespace Orvanta
