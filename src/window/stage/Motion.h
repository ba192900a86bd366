#pragma once

#include <QtCore/QVariant>
#include <QtQml/QQmlPropertyMap>
#include <map>
#include <vector>

namespace Orvanta {

// The state of a model's animator: the current clip and, while that fades in, the previous one.
struct Act {
    Q_GADGET
    Q_PROPERTY(QString clip MEMBER Clip)
    Q_PROPERTY(double time MEMBER Time)  // 0 is the clip's start, 1 its end; it grows further in loops
    Q_PROPERTY(QString lastClip MEMBER LastClip)
    Q_PROPERTY(double lastTime MEMBER LastTime)
    Q_PROPERTY(double blend MEMBER Blend)  // weight of the current clip, from 0 to 1

public:
    QString Clip{}, LastClip{};
    double Time = 0, LastTime = 0, Blend = 1;

    friend bool operator==(const Act&, const Act&) = default;
};

// Computes the angles and positions of a model's parts from the state of its animator. Each clip sets them by
// name:
//
//     Motion {
//         act: toy.act
//         names: "arm leg"
//         clips: ({
//             Run:  { arm: [40, 0, -40, 0] },              // a loop, with evenly spread values
//             Leap: { arm: [[0, 0], [0.2, 150], [1, 90]] } // plays once: [time, value]
//         })
//     }
//     Part { eulerRotation.z: motion.arm }
//
// Times are from 0 to 1. Names that a clip doesn't set are 0. `own` has clips that only this model has, or
// that replace those in `clips`.
class Motion : public QQmlPropertyMap {
    Q_OBJECT
    Q_PROPERTY(QVariant act READ GetAct WRITE SetAct)
    Q_PROPERTY(QString names READ Names WRITE SetNames)
    // The names of angles that can turn full circles, separated by spaces. While one clip fades into another,
    // these angles turn the shorter way: from 350 to 10 degrees by 20, not by 340.
    Q_PROPERTY(QString circles MEMBER _circles)
    Q_PROPERTY(QVariantMap clips READ Clips WRITE SetClips)
    Q_PROPERTY(QVariantMap own READ OwnClips WRITE SetOwnClips)
    // Factors that scale the values of the clips for this model only, by the names of the values:
    // { arm: 0.8 } moves its arms less.
    Q_PROPERTY(QVariantMap amounts READ Amounts WRITE SetAmounts)

public:
    explicit Motion(QObject* parent = nullptr);

private:
    struct Keyframe {
        float Time, Value;
    };
    struct Track {
        size_t valueIndex;  // in _values
        bool isLoop;
        std::vector<Keyframe> keyframes;
    };
    using Clip = std::vector<Track>;

    QVariant GetAct() const { return QVariant::fromValue(_act); }
    void SetAct(const QVariant& act);
    QString Names() const { return _valueNames.join(' '); }
    void SetNames(const QString& names);
    QVariantMap Clips() const { return _sharedClips; }
    void SetClips(const QVariantMap& clips);
    QVariantMap OwnClips() const { return _ownClips; }
    void SetOwnClips(const QVariantMap& clips);
    QVariantMap Amounts() const { return _factors; }
    void SetAmounts(const QVariantMap& amounts);

    static Keyframe KeyframeAt(const Track& track, int index);
    static float SlopeAt(const Track& track, int index);
    static float ValueOf(const Track& track, double time);
    std::vector<float> ValuesOf(const QString& clip, double time) const;
    void ReadClips(const QVariantMap& clips);
    static Track ReadTrack(size_t valueIndex, const QVariantList& keyframes);
    void BlendWithLastClip(std::vector<float>& values) const;
    void UpdateValues();

    Act _act;
    QVariantMap _sharedClips, _ownClips;  // as QML has set them
    QVariantMap _factors;                 // the property `amounts`
    std::map<QString, Clip> _clips;
    QStringList _valueNames;
    QString _circles;
    std::vector<float> _values;  // in the order of _valueNames
};

}  // namespace Orvanta
