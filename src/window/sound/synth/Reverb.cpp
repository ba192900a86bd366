#include "sound/synth/Reverb.h"

#include <cmath>

namespace Orvanta {

namespace {
// The lengths of the delay lines. The reverb would hum if one of them was a multiple of another.
constexpr float Milliseconds[] = {19.9f, 23.3f, 27.1f, 31.7f, 36.1f, 41.9f, 47.3f, 53.9f};
constexpr float SecondsToSilence = 0.9f;
constexpr float Softness = 0.45f;  // how much each echo loses of its high frequencies, from 0 to 1
}  // namespace

Reverb::Reverb(int rate) {
    constexpr float silence = 0.001f;  // relative to the original volume
    for (size_t i = 0; i < LineCount; ++i) {
        const float seconds = Milliseconds[i] / 1000;
        _lines[i].Samples.resize(size_t(Milliseconds[i] * float(rate) / 1000));
        _lines[i].Gain = std::pow(silence, seconds / SecondsToSilence);
    }
}

Reverb::StereoSample Reverb::Process(float sample) {
    std::array<float, LineCount> echoes;
    float sumOfEchoes = 0;
    for (size_t i = 0; i < LineCount; ++i) {
        DelayLine& line = _lines[i];
        const float oldest = line.Samples[line.Position];
        line.LowPassed +=
            (oldest - line.LowPassed) * (1 - Softness);  // std::lerp takes several times as long
        echoes[i] = line.LowPassed * line.Gain;
        sumOfEchoes += echoes[i];
    }
    // Subtracting an average spreads every echo to all delay lines, so the echoes get denser. With twice the
    // average (a Householder reflection), their total energy stays the same.
    const float twiceTheAverage = sumOfEchoes * 2 / LineCount;
    StereoSample reverb{0, 0};
    for (size_t i = 0; i < LineCount; ++i) {
        DelayLine& line = _lines[i];
        line.Samples[line.Position] = sample + echoes[i] - twiceTheAverage;
        if (++line.Position == line.Samples.size()) line.Position = 0;
        // Each pair of lines has one for the left and one for the right. Every second pair is inverted. So
        // the lowest frequencies, which have nearly the same phase in all lines, don't add up.
        const size_t pair = i / 2;
        const bool isRight = i % 2, isInverted = pair % 2;
        (isRight ? reverb.Right : reverb.Left) += isInverted ? -echoes[i] : echoes[i];
    }
    return reverb;
}

}  // namespace Orvanta
