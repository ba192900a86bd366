#include "sound/synth/SoundDescription.h"

#include <sstream>

#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr float MinHertz = 1, MaxHertz = 24000;

// Returns the pitch of a note such as "C#5" in octaves above 1 Hz, or nothing if there is no such note.
std::optional<float> ParseNote(std::string_view name) {
    constexpr std::string_view letters = "C D EF G A B";
    if (name.size() < 2 || name[0] == ' ') return {};
    const size_t semitone = letters.find(name[0]);
    const bool isSharp = name[1] == '#', isFlat = name[1] == 'b';
    const size_t expectedSize = isSharp || isFlat ? 3 : 2;
    if (semitone == letters.npos || name.size() != expectedSize || !std::isdigit(name.back())) return {};
    const int octavesAboveA4 = name.back() - '4';
    const int semitonesAboveA4 =
        octavesAboveA4 * 12 + int(semitone) + isSharp - isFlat - int(letters.find('A'));
    return std::log2(440.f) + float(semitonesAboveA4) / 12;
}

float ReadPitch(const TemplateValue& from, std::string_view name) {
    const std::optional<float> pitch = ParseNote(name);
    if (!pitch) from.Fail(Format("'{0}' is no note; expected one like C4, F#5 or Bb3", name));
    return *pitch;
}

// Reads a note or a frequency in Hz. Returns it in octaves above 1 Hz.
float ReadFrequency(const TemplateValue& from) {
    if (from.IsText()) return ReadPitch(from, from.Text());
    const double hertz = from.Number();
    if (hertz < MinHertz || hertz > MaxHertz)
        from.Fail(Format("expected {0} to {1} Hz, or a note like A4", int(MinHertz), int(MaxHertz)));
    return float(std::log2(hertz));
}

}  // namespace

float PitchGlide::At(float share) const {
    const size_t last = Octaves.size() - 1;
    const float position = std::clamp(share, 0.f, 1.f) * float(last);
    const size_t from = size_t(position), to = std::min(from + 1, last);
    return std::lerp(Octaves[from], Octaves[to], position - float(from));
}

void ReadValue(const TemplateValue& from, PitchGlide& into) {
    into.Octaves.clear();
    if (!from.IsList())
        into.Octaves.push_back(ReadFrequency(from));
    else if (from.Count() == 0)
        from.Fail("expected at least one pitch");
    else
        for (size_t i = 0; i < from.Count(); ++i) into.Octaves.push_back(ReadFrequency(from[i]));
}

// Appends a copy of all steps from `firstStep` on.
static void RepeatFrom(int firstStep, NoteLine& line) {
    const int stepCount = line.StepCount - firstStep;
    for (size_t i = 0, noteCount = line.Notes.size(); i < noteCount; ++i) {
        NoteLine::Note note = line.Notes[i];
        if (note.FirstStep < firstStep) continue;
        note.FirstStep += stepCount;
        line.Notes.push_back(note);
    }
    line.StepCount += stepCount;
}

// Returns the text of a line of notes, which can be a list of texts with whole bars.
static std::string ReadBars(const TemplateValue& from) {
    if (!from.IsList()) return std::string(from.Text());
    std::string bars;
    for (size_t i = 0; i < from.Count(); ++i) {
        bars += from[i].Text();
        bars += " | ";
    }
    return bars;
}

void ReadValue(const TemplateValue& from, NoteLine& into) {
    into = {};
    std::istringstream words(ReadBars(from));
    size_t lastChord = 0;                 // the index of its first note
    int previousBar = 0, currentBar = 0;  // the first step of each
    for (std::string word; words >> word;) {
        if (word == "|") {
            const bool isEmpty = currentBar == into.StepCount;
            if (isEmpty) continue;
            previousBar = currentBar;
            currentBar = into.StepCount;
        } else if (word == "%") {
            const bool hasPreviousBar = previousBar < currentBar, isAtStart = currentBar == into.StepCount;
            if (!hasPreviousBar || !isAtStart)
                from.Fail("'%' repeats the previous bar, so it must follow one and its '|'");
            RepeatFrom(previousBar, into);
            lastChord = into.Notes.size();
        } else if (word == ".") {
            ++into.StepCount;
            lastChord = into.Notes.size();
        } else if (word == "-") {
            if (lastChord == into.Notes.size())
                from.Fail("'-' makes the previous note longer, but there is none");
            ++into.StepCount;
            for (size_t i = lastChord; i < into.Notes.size(); ++i) ++into.Notes[i].StepCount;
        } else {
            lastChord = into.Notes.size();
            for (const std::string& name : Split(word, "+")) {
                const PitchGlide pitch = name == "x" ? PitchGlide{} : PitchGlide{{ReadPitch(from, name)}};
                into.Notes.push_back({into.StepCount, 1, pitch});
            }
            ++into.StepCount;
        }
    }
}

}  // namespace Orvanta
