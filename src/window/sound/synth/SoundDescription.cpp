#include "sound/synth/SoundDescription.h"

#include <span>
#include <sstream>

#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr float MinHertz = 1, MaxHertz = 24000;

// Returns the pitch of a note such as "C#5", or nothing if there is no such note. The pitch is in octaves
// above 1 Hz, so it is the binary logarithm of the frequency.
std::optional<float> ParseNote(std::string_view name) {
    // The index of a letter is its semitone within the octave. The spaces are the black keys of a piano.
    constexpr std::string_view letters = "C D EF G A B";
    // A name consists of a letter, an optional "#" or "b", and the digit of the octave.
    if (name.size() < 2 || name[0] == ' ') return {};
    const size_t semitone = letters.find(name[0]);
    const bool isSharp = name[1] == '#', isFlat = name[1] == 'b';
    const size_t expectedSize = isSharp || isFlat ? 3 : 2;
    if (semitone == letters.npos || name.size() != expectedSize || !std::isdigit(uint8_t(name.back())))
        return {};
    const int octavesAboveFourth = name.back() - '4';
    const int semitonesAboveC4 = octavesAboveFourth * 12 + int(semitone) + isSharp - isFlat;
    const int semitonesAboveA4 = semitonesAboveC4 - int(letters.find('A'));
    constexpr float hertzOfA4 = 440;
    return std::log2(hertzOfA4) + float(semitonesAboveA4) / 12;
}

// Like ParseNote, but throws if there is no such note. The error names the line of `source` in its file.
float RequireNote(const TemplateValue& source, std::string_view name) {
    const std::optional<float> pitch = ParseNote(name);
    if (!pitch) source.Fail(Format("'{0}' is no note; expected one like C4, F#5 or Bb3", name));
    return *pitch;
}

// Reads a note or a frequency in Hz. Returns it in octaves above 1 Hz.
float ReadFrequency(const TemplateValue& from) {
    if (from.IsText()) return RequireNote(from, from.Text());
    const double hertz = from.Number();
    if (hertz < MinHertz || hertz > MaxHertz)
        from.Fail(Format("expected {0} to {1} Hz, or a note like A4", int(MinHertz), int(MaxHertz)));
    return float(std::log2(hertz));
}

}  // namespace

float PitchGlide::At(float progress) const {
    const size_t lastIndex = Octaves.size() - 1;
    const float position = std::clamp(progress, 0.f, 1.f) * float(lastIndex);
    const size_t index = size_t(position), nextIndex = std::min(index + 1, lastIndex);
    return std::lerp(Octaves[index], Octaves[nextIndex], position - float(index));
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

// Repeats the steps from `firstStep` on by appending a copy of them to the line.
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

// Returns the text of a line of notes. In the file, the line can be split into a list of texts, each with
// whole bars.
static std::string ReadBars(const TemplateValue& from) {
    if (!from.IsList()) return std::string(from.Text());
    std::string bars;
    for (size_t i = 0; i < from.Count(); ++i) {
        bars += from[i].Text();
        bars += " | ";
    }
    return bars;
}

// Adds a step to the line, with a note such as "C5" or a chord such as "Bb3+F4". The note "x" has the pitch
// that is set for the whole layer of the sound. Returns the number of notes. Errors name the line of `source`
// in its file.
static size_t AddChord(const TemplateValue& source, const std::string& chord, NoteLine& line) {
    const std::vector<std::string> names = Split(chord, "+");
    for (const std::string& name : names) {
        NoteLine::Note note{.FirstStep = line.StepCount, .StepCount = 1, .Pitch = {}};
        const bool hasPitchOfLayer = name == "x";  // note.Pitch then stays unset
        if (!hasPitchOfLayer) note.Pitch.Octaves = {RequireNote(source, name)};  // stays at this one pitch
        line.Notes.push_back(note);
    }
    ++line.StepCount;
    return names.size();
}

// Reads a line of notes such as "C5 - . Bb3+F4 | %". The comment on NoteLine explains its words.
void ReadValue(const TemplateValue& from, NoteLine& into) {
    into = {};
    std::istringstream words(ReadBars(from));
    size_t lastChordSize = 0;                       // in notes; 0 if there is no chord that "-" can continue
    int previousBarStart = 0, currentBarStart = 0;  // in steps
    for (std::string word; words >> word;) {
        const bool isAtStartOfBar = currentBarStart == into.StepCount;
        if (word == "|") {  // the end of a bar, unless the bar is empty
            if (isAtStartOfBar) continue;
            previousBarStart = currentBarStart;
            currentBarStart = into.StepCount;
        } else if (word == "%") {  // a copy of the previous bar
            const bool hasPreviousBar = previousBarStart < currentBarStart;
            if (!hasPreviousBar || !isAtStartOfBar)
                from.Fail("'%' repeats the previous bar, so it must follow one and its '|'");
            RepeatFrom(previousBarStart, into);
            lastChordSize = 0;
        } else if (word == ".") {  // a rest
            ++into.StepCount;
            lastChordSize = 0;
        } else if (word == "-") {  // the previous note or chord continues
            if (lastChordSize == 0) from.Fail("'-' makes the previous note longer, but there is none");
            for (NoteLine::Note& note : std::span(into.Notes).last(lastChordSize)) ++note.StepCount;
            ++into.StepCount;
        } else {  // a note or a chord
            lastChordSize = AddChord(from, word, into);
        }
    }
}

}  // namespace Orvanta
