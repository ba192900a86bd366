#include "sound/synth/Room.h"

#include <cmath>
#include <numeric>

namespace Orvanta {

namespace {
// The lengths of the delay lines in milliseconds. None is a multiple of another, or the reverb would hum.
constexpr float Lengths[] = {19.9f, 23.3f, 27.1f, 31.7f, 36.1f, 41.9f, 47.3f, 53.9f};
constexpr float SecondsToSilence = 0.9f;
constexpr float Softness = 0.45f;  // how much each echo loses of its high frequencies, from 0 to 1
}  // namespace

Room::Room(int rate) {
    for (size_t i = 0; i < Ways; ++i) {
        _ways[i].Underway.resize(size_t(Lengths[i] * float(rate) / 1000));
        _ways[i].Keeps = std::pow(0.001f, Lengths[i] / 1000 / SecondsToSilence);
    }
}

Room::Heard Room::Pass(float in) {
    std::array<float, Ways> arriving;
    float sum = 0;
    for (size_t i = 0; i < Ways; ++i) {
        Way& way = _ways[i];
        way.Left +=
            (way.Underway[way.At] - way.Left) * (1 - Softness);  // std::lerp takes several times as long
        sum += arriving[i] = way.Left * way.Keeps;
    }
    Heard heard{0, 0};
    for (size_t i = 0; i < Ways; ++i) {
        Way& way = _ways[i];
        // Each delay line feeds all of them: this is a multiplication by a Householder matrix.
        way.Underway[way.At] = in + arriving[i] - sum * 2 / Ways;
        if (++way.At == way.Underway.size()) way.At = 0;
        (i % 2 ? heard.Right : heard.Left) += i / 2 % 2 ? -arriving[i] : arriving[i];
    }
    return heard;
}

}  // namespace Orvanta
