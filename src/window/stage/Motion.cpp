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

}  // namespace

Motion::Motion(QObject* parent) : QQmlPropertyMap(this, parent) {}

void Motion::SetAct(const QVariant& act) {
    const Act newAct = act.value<Act>();
    if (newAct == _act) return;
    _act = newAct;
    UpdateValues();
}

void Motion::SetNames(const QString& names) {
    _names = names.split(' ', Qt::SkipEmptyParts);
    _values.assign(size_t(_names.size()), 0);
    for (const QString& name : _names) insert(name, 0.0);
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

void Motion::ReadClips(const QVariantMap& clips) {
    for (auto clip = clips.begin(); clip != clips.end(); ++clip) {
        _clips.erase(clip.key());
        const QVariantMap tracks = clip->toMap();
        for (auto track = tracks.begin(); track != tracks.end(); ++track) {
            const qsizetype nameIndex = _names.indexOf(track.key());
            if (nameIndex < 0) {
                qmlWarning(this) << clip.key() << " sets " << track.key() << ", which `names` doesn't list";
                continue;
            }
            const QVariantList keys = track->toList();
            if (!keys.empty()) _clips[clip.key()].push_back(ReadTrack(size_t(nameIndex), keys));
        }
    }
}

// Reads a list of values, which makes a loop, or of pairs of time and value.
Motion::Track Motion::ReadTrack(size_t nameIndex, const QVariantList& keys) {
    Track track{nameIndex, true, {}};
    for (qsizetype i = 0; i < keys.size(); ++i) {
        const QVariantList pair = keys[i].toList();
        if (pair.isEmpty()) {
            track.keys.push_back({float(i) / float(keys.size()), keys[i].toFloat()});
        } else {
            track.isLoop = false;
            track.keys.push_back({pair.value(0).toFloat(), pair.value(1).toFloat()});
        }
    }
    return track;
}

void Motion::SetAmounts(const QVariantMap& amounts) {
    _amounts = amounts;
    UpdateValues();
}

// Returns the value of a cubic Hermite curve through the keys. The curve is flat at keys that are higher or
// lower than both of their neighbours, so that it doesn't overshoot them.
float Motion::ValueOf(const Track& track, double time) {
    const std::vector<Key>& keys = track.keys;
    const auto count = int(keys.size());
    const auto keyAt = [&](int i) {
        if (!track.isLoop) return keys[size_t(std::clamp(i, 0, count - 1))];
        Key key = keys[size_t((i + count) % count)];
        if (i < 0) key.Time -= 1;
        if (i >= count) key.Time += 1;
        return key;
    };
    const auto slopeAt = [&](int i) {
        const Key previous = keyAt(i - 1), key = keyAt(i), next = keyAt(i + 1);
        const float slope =
            next.Time > previous.Time ? (next.Value - previous.Value) / (next.Time - previous.Time) : 0;
        const bool isAtEnd = previous.Time == key.Time || key.Time == next.Time;
        const bool isPeak = (key.Value - previous.Value) * (next.Value - key.Value) <= 0;
        return isPeak && !isAtEnd ? 0 : slope;
    };

    const float timeInClip = float(track.isLoop ? time - std::floor(time) : std::clamp(time, 0.0, 1.0));
    int from = count - 1;
    while (from > 0 && keys[size_t(from)].Time > timeInClip) --from;
    const Key a = keyAt(from), b = keyAt(from + 1);
    if (b.Time <= a.Time || timeInClip <= a.Time) return a.Value;

    const float length = b.Time - a.Time, t = (timeInClip - a.Time) / length;
    const float slopeA = slopeAt(from) * length, slopeB = slopeAt(from + 1) * length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * slopeA + (3 * t2 - 2 * t3) * b.Value +
           (t3 - t2) * slopeB;
}

std::vector<float> Motion::ValuesOf(const QString& clip, double time) const {
    std::vector<float> values(_values.size());
    const auto found = _clips.find(clip);
    if (found == _clips.end()) return values;
    for (const Track& track : found->second) values[track.nameIndex] = ValueOf(track, time);
    return values;
}

void Motion::UpdateValues() {
    std::vector<float> values = ValuesOf(_act.Clip, _act.Time);
    if (_act.Blend < 1) {
        const std::vector<float> lastValues = ValuesOf(_act.LastClip, _act.LastTime);
        const QStringList circles = _circles.split(' ');
        for (size_t i = 0; i < values.size(); ++i) {
            float difference = lastValues[i] - values[i];
            const bool isCircle = circles.contains(_names[qsizetype(i)]);
            if (isCircle) difference = std::remainder(difference, 360.f);
            values[i] += difference * float(1 - _act.Blend);
        }
    }
    for (size_t i = 0; i < values.size(); ++i) {
        const QString& name = _names[qsizetype(i)];
        const auto amount = _amounts.constFind(name);
        if (amount != _amounts.constEnd()) values[i] *= amount->toFloat();
        if (values[i] == _values[i]) continue;
        _values[i] = values[i];
        insert(name, double(values[i]));
    }
}

}  // namespace Orvanta
