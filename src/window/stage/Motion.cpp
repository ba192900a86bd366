#include "stage/Motion.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlEngine>
#include <QtQml/QQmlInfo>

namespace Orvanta {

namespace {

void RegisterMotion() {
    qmlRegisterType<Motion>("Orvanta", 1, 0, "Motion");
}
Q_COREAPP_STARTUP_FUNCTION(RegisterMotion)

// Returns the value of a cubic Hermite curve between two points. `t` goes from 0 at the first point to 1 at
// the second one, and the slopes are the changes per unit of `t`.
float HermiteCurve(float startValue, float startSlope, float endValue, float endSlope, float t) {
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * startValue + (t3 - 2 * t2 + t) * startSlope +
           (3 * t2 - 2 * t3) * endValue + (t3 - t2) * endSlope;
}

}  // namespace

Motion::Motion(QObject* parent) : QQmlPropertyMap(this, parent) {}

void Motion::SetAct(const QVariant& act) {
    const Act newAct = act.value<Act>();
    if (newAct == _act) return;
    _act = newAct;
    UpdateValues();
}

void Motion::SetNames(const QString& names) {
    _valueNames = names.split(' ', Qt::SkipEmptyParts);
    _values.assign(size_t(_valueNames.size()), 0);
    for (const QString& valueName : _valueNames) insert(valueName, 0.0);
}

void Motion::SetClips(const QVariantMap& clips) {
    _sharedClips = clips;
    _clips.clear();
    ReadClips(_sharedClips);
    ReadClips(_ownClips);
    UpdateValues();
}

void Motion::SetOwnClips(const QVariantMap& clips) {
    _ownClips = clips;
    SetClips(_sharedClips);
}

// Adds clips to _clips. Called for the shared clips first, and then for the model's own clips, which replace
// shared ones with the same names.
void Motion::ReadClips(const QVariantMap& clips) {
    for (auto clip = clips.begin(); clip != clips.end(); ++clip) {
        const QString& clipName = clip.key();
        _clips.erase(clipName);
        const QVariantMap tracks = clip->toMap();
        for (auto track = tracks.begin(); track != tracks.end(); ++track) {
            const QString& valueName = track.key();
            const qsizetype valueIndex = _valueNames.indexOf(valueName);
            if (valueIndex < 0) {
                qmlWarning(this) << clipName << " sets " << valueName << ", which `names` doesn't list";
                continue;
            }
            const QVariantList keyframes = track->toList();
            if (!keyframes.empty()) _clips[clipName].push_back(ReadTrack(size_t(valueIndex), keyframes));
        }
    }
}

// Reads how a clip changes one value. A list of numbers is a loop with evenly spread keyframes. A list of
// [time, number] pairs is played once.
Motion::Track Motion::ReadTrack(size_t valueIndex, const QVariantList& keyframes) {
    const bool isLoop = keyframes.first().toList().isEmpty();
    Track track{.valueIndex = valueIndex, .isLoop = isLoop, .keyframes = {}};
    for (qsizetype i = 0; i < keyframes.size(); ++i) {
        if (isLoop) {
            track.keyframes.push_back(
                {.Time = float(i) / float(keyframes.size()), .Value = keyframes[i].toFloat()});
        } else {
            const QVariantList timeAndNumber = keyframes[i].toList();
            track.keyframes.push_back(
                {.Time = timeAndNumber.value(0).toFloat(), .Value = timeAndNumber.value(1).toFloat()});
        }
    }
    return track;
}

void Motion::SetAmounts(const QVariantMap& amounts) {
    _factors = amounts;
    UpdateValues();
}

// Returns the keyframe with this index, which can be out of range. A loop then repeats its keyframes, at
// times before or after the clip. Other tracks return their first or last keyframe.
Motion::Keyframe Motion::KeyframeAt(const Track& track, int index) {
    const auto count = int(track.keyframes.size());
    if (!track.isLoop) return track.keyframes[size_t(std::clamp(index, 0, count - 1))];
    Keyframe keyframe = track.keyframes[size_t((index + count) % count)];
    if (index < 0) keyframe.Time -= 1;
    if (index >= count) keyframe.Time += 1;
    return keyframe;
}

// Returns the slope of the curve at a keyframe. It is 0 at keyframes that are higher or lower than both of
// their neighbours, so that the curve doesn't overshoot them.
float Motion::SlopeAt(const Track& track, int index) {
    const Keyframe previous = KeyframeAt(track, index - 1), keyframe = KeyframeAt(track, index),
                   next = KeyframeAt(track, index + 1);
    const bool isAtEnd = previous.Time == keyframe.Time || keyframe.Time == next.Time;
    const bool isPeak = (keyframe.Value - previous.Value) * (next.Value - keyframe.Value) <= 0;
    if (isPeak && !isAtEnd) return 0;
    if (next.Time <= previous.Time) return 0;
    return (next.Value - previous.Value) / (next.Time - previous.Time);
}

// Returns the value of a cubic Hermite curve through the keyframes. A clip lasts from time 0 to 1.
float Motion::ValueOf(const Track& track, double time) {
    const float timeInClip = float(track.isLoop ? time - std::floor(time) : std::clamp(time, 0.0, 1.0));
    // Find the keyframes around this time. `start` is the last keyframe up to this time. Before the first
    // keyframe, `start` is the first one.
    const int lastIndex = int(track.keyframes.size()) - 1;
    int startIndex = lastIndex;
    while (startIndex > 0 && track.keyframes[size_t(startIndex)].Time > timeInClip) --startIndex;
    const Keyframe start = KeyframeAt(track, startIndex);
    const bool isBeforeFirstKeyframe = timeInClip < start.Time;
    const bool isAfterLastKeyframe = !track.isLoop && startIndex == lastIndex;
    if (isBeforeFirstKeyframe || isAfterLastKeyframe) return start.Value;

    // After the last keyframe of a loop, `end` is the first one of the next round. Other tracks have already
    // returned their last value above.
    const Keyframe end = KeyframeAt(track, startIndex + 1);
    const float length = end.Time - start.Time, t = (timeInClip - start.Time) / length;
    const float startSlope = SlopeAt(track, startIndex) * length;
    const float endSlope = SlopeAt(track, startIndex + 1) * length;
    return HermiteCurve(start.Value, startSlope, end.Value, endSlope, t);
}

std::vector<float> Motion::ValuesOf(const QString& clip, double time) const {
    std::vector<float> values(_values.size());
    const auto entry = _clips.find(clip);
    if (entry == _clips.end()) return values;
    for (const Track& track : entry->second) values[track.valueIndex] = ValueOf(track, time);
    return values;
}

void Motion::BlendWithLastClip(std::vector<float>& values) const {
    const std::vector<float> lastValues = ValuesOf(_act.LastClip, _act.LastTime);
    const QStringList namesOfCircles = _circles.split(' ');
    for (size_t i = 0; i < values.size(); ++i) {
        float difference = lastValues[i] - values[i];
        const bool canTurnFullCircles = namesOfCircles.contains(_valueNames[qsizetype(i)]);
        if (canTurnFullCircles) difference = std::remainder(difference, 360.f);  // the shorter way round
        values[i] += difference * float(1 - _act.Blend);
    }
}

// Computes the values for the current act, which is the state of the model's animator. Passes those that have
// changed to QML.
void Motion::UpdateValues() {
    std::vector<float> newValues = ValuesOf(_act.Clip, _act.Time);
    if (_act.Blend < 1) BlendWithLastClip(newValues);
    for (size_t i = 0; i < newValues.size(); ++i) {
        const QString& valueName = _valueNames[qsizetype(i)];
        // A model can scale the values of its clips with the property `amounts`.
        const auto factor = _factors.constFind(valueName);
        if (factor != _factors.constEnd()) newValues[i] *= factor->toFloat();
        if (newValues[i] == _values[i]) continue;
        _values[i] = newValues[i];
        insert(valueName, double(newValues[i]));  // sets the property with this name
    }
}

}  // namespace Orvanta
