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
    const Act now = act.value<Act>();
    if (now == _act) return;
    _act = now;
    Show();
}

void Motion::SetNames(const QString& names) {
    _names = names.split(' ', Qt::SkipEmptyParts);
    _shown.assign(size_t(_names.size()), 0);
    for (const QString& name : _names) insert(name, 0.0);
}

void Motion::SetClips(const QVariantMap& clips) {
    _source = clips;
    _clips.clear();
    Read(_source);
    Read(_own);
}

void Motion::SetOwn(const QVariantMap& clips) {
    _own = clips;
    SetClips(_source);
}

void Motion::Read(const QVariantMap& clips) {
    for (auto clip = clips.begin(); clip != clips.end(); ++clip) {
        _clips.erase(clip.key());
        const QVariantMap tracks = clip->toMap();
        for (auto values = tracks.begin(); values != tracks.end(); ++values) {
            const qsizetype name = _names.indexOf(values.key());
            if (name < 0) {
                qmlWarning(this) << clip.key() << " moves " << values.key() << ", which `names` doesn't list";
                continue;
            }
            const QVariantList list = values->toList();
            Track track{size_t(name), true, {}};
            for (qsizetype i = 0; i < list.size(); ++i) {
                const QVariantList pair = list[i].toList();
                track.round &= pair.isEmpty();
                track.keys.push_back(pair.isEmpty() ? Key{float(i) / float(list.size()), list[i].toFloat()}
                                                    : Key{pair.value(0).toFloat(), pair.value(1).toFloat()});
            }
            if (!track.keys.empty()) _clips[clip.key()].push_back(std::move(track));
        }
    }
    Show();
}

void Motion::SetAmounts(const QVariantMap& amounts) {
    _amounts = amounts;
    Show();
}

// Returns the value of a cubic Hermite curve through the keys. The curve is flat at keys that are higher or
// lower than both of their neighbours, so that it doesn't overshoot them.
float Motion::Sample(const Track& track, double time) {
    const std::vector<Key>& keys = track.keys;
    const auto count = int(keys.size());
    const float at = float(track.round ? time - std::floor(time) : std::clamp(time, 0.0, 1.0));
    int from = count - 1;
    while (from > 0 && keys[size_t(from)].At > at) --from;
    const auto key = [&](int i) {
        if (!track.round) return keys[size_t(std::clamp(i, 0, count - 1))];
        Key found = keys[size_t((i + count) % count)];
        found.At += i < 0 ? -1.f : i >= count ? 1.f : 0.f;
        return found;
    };
    const Key a = key(from), b = key(from + 1);
    if (b.At <= a.At || at <= a.At) return a.Value;
    const auto slope = [&](int i) {
        const Key before = key(i - 1), here = key(i), after = key(i + 1);
        if (before.At == here.At ||
            here.At == after.At)  // the first or last key of a track that doesn't loop
            return after.At > before.At ? (after.Value - before.Value) / (after.At - before.At) : 0.f;
        if ((here.Value - before.Value) * (after.Value - here.Value) <= 0) return 0.f;
        return (after.Value - before.Value) / (after.At - before.At);
    };
    const float length = b.At - a.At, t = (at - a.At) / length;
    const float out = slope(from) * length, in = slope(from + 1) * length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * out + (3 * t2 - 2 * t3) * b.Value +
           (t3 - t2) * in;
}

std::vector<float> Motion::ValuesOf(const QString& clip, double time) const {
    std::vector<float> values(_shown.size());
    const auto found = _clips.find(clip);
    if (found == _clips.end()) return values;
    for (const Track& track : found->second) values[track.value] = Sample(track, time);
    return values;
}

void Motion::Show() {
    std::vector<float> values = ValuesOf(_act.Clip, _act.Time);
    if (_act.Blend < 1) {
        const std::vector<float> last = ValuesOf(_act.LastClip, _act.LastTime);
        const QStringList circles = _circles.split(' ');
        for (size_t i = 0; i < values.size(); ++i) {
            float back = last[i] - values[i];
            if (circles.contains(_names[qsizetype(i)])) back = std::remainder(back, 360.f);
            values[i] += back * float(1 - _act.Blend);
        }
    }
    for (size_t i = 0; i < values.size(); ++i) {
        const QString& name = _names[qsizetype(i)];
        const auto amount = _amounts.constFind(name);
        if (amount != _amounts.constEnd()) values[i] *= amount->toFloat();
        if (values[i] != _shown[i]) insert(name, double(_shown[i] = values[i]));
    }
}

}  // namespace Orvanta
