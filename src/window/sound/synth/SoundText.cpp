/*
 * Turns the pitches and note lines of a sound's file into numbers. Each pitch, whether written as
 * a note or in Hz, ends up in octaves above 1 Hz, so glides can be interpolated linearly and still
 * sound even. A note line is read word by word into notes with a start step and a length in steps.
 * Bad input is reported through the value it came from.
 */
#include "sound/synth/SoundText.h"

#include <sstream>

#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr float LowestHertz = 1, HighestHertz = 24000;

// Returns the pitch of a note such as "C#5" in octaves above 1 Hz, or nothing if there is no such note.
std::optional<float> ReadPitch(std::string_view name) {
    // The index of a letter is its semitone above C; the spaces stand for the black keys.
    constexpr std::string_view letters = "C D EF G A B";
    if (name.size() < 2 || name[0] == ' ') return {};
    const size_t semitone = letters.find(name[0]);
    const bool sharp = name[1] == '#', flat = name[1] == 'b';
    if (semitone == letters.npos || name.size() != (sharp || flat ? 3u : 2u) || !std::isdigit(name.back()))
        return {};
    // 9 is the index of A. "C#5" gives 12 + 0 + 1 - 9 = 4 semitones above A4.
    const int aboveA4 = (name.back() - '4') * 12 + int(semitone) + sharp - flat - 9;
    return std::log2(440.f) + float(aboveA4) / 12;
}

float ReadPitch(const TemplateValue& from, std::string_view name) {
    const std::optional<float> pitch = ReadPitch(name);
    if (!pitch) from.Fail(Format("'{0}' is no note; expected one like C4, F#5 or Bb3", name));
    // Relies on Fail not returning, since the pitch is empty then.
    return *pitch;
}

float ReadHeight(const TemplateValue& from) {
    if (from.IsText()) return ReadPitch(from, from.Text());
    const double hertz = from.Number();
    if (hertz < LowestHertz || hertz > HighestHertz)
        from.Fail(Format("expected {0} to {1} Hz, or a note like A4", int(LowestHertz), int(HighestHertz)));
    return float(std::log2(hertz));
}

}  // namespace

// Through must not be empty. With three pitches, a share of 0.75 gives place 1.5, halfway between
// the last two. At a share of 1, `after` is capped at the last index.
float PitchGlide::At(float share) const {
    const float place = std::clamp(share, 0.f, 1.f) * float(Through.size() - 1);
    const size_t before = size_t(place), after = std::min(before + 1, Through.size() - 1);
    return std::lerp(Through[before], Through[after], place - float(before));
}

void ReadValue(const TemplateValue& from, PitchGlide& into) {
    into.Through.clear();
    if (!from.IsList())
        into.Through.push_back(ReadHeight(from));
    else if (from.Count() == 0)
        from.Fail("expected at least one");
    else
        for (size_t i = 0; i < from.Count(); ++i) into.Through.push_back(ReadHeight(from[i]));
}

// Appends a copy of all steps from `from` on.
static void Repeat(NoteLine& line, int from) {
    const int steps = line.Steps - from;
    // The count is taken before the loop, so the appended copies aren't copied again.
    for (size_t i = 0, notes = line.Notes.size(); i < notes; ++i) {
        if (line.Notes[i].At < from) continue;
        line.Notes.push_back(line.Notes[i]);
        line.Notes.back().At += steps;
    }
    line.Steps += steps;
}

void ReadValue(const TemplateValue& from, NoteLine& into) {
    into = {};
    std::string text;
    if (from.IsList())
        for (size_t i = 0; i < from.Count(); ++i) (text += from[i].Text()) += " | ";
    else
        text = from.Text();

    std::istringstream words(text);
    // The index of the first note of the latest chord. If it equals the number of notes, "-" has
    // nothing to lengthen.
    size_t lastChord = 0;
    int barBefore = 0, bar = 0;  // the steps with which the previous and the current bar begin
    for (std::string word; words >> word;) {
        if (word == "|") {
            // An empty bar is skipped, so a text in a list may end with its own "|". lastChord
            // stays, so "-" can continue a note across the bar line.
            if (bar < into.Steps) barBefore = std::exchange(bar, into.Steps);
            continue;
        }
        if (word == "%") {
            // Both starts are equal only until the first bar has ended.
            if (bar == barBefore || bar < into.Steps)
                from.Fail("'%' stands for a whole bar like the last one");
            Repeat(into, barBefore);
            lastChord = into.Notes.size();
            continue;
        }
        const int at = into.Steps++;
        if (word == ".") {
            lastChord = into.Notes.size();
        } else if (word == "-") {
            if (lastChord == into.Notes.size()) from.Fail("'-' goes on with a note, but there is none");
            for (size_t i = lastChord; i < into.Notes.size(); ++i) ++into.Notes[i].Steps;
        } else {
            lastChord = into.Notes.size();
            for (const std::string& name : Split(word, "+"))
                into.Notes.push_back(
                    {at, 1, name == "x" ? PitchGlide{} : PitchGlide{{ReadPitch(from, name)}}});
        }
    }
}

}  // namespace Orvanta
