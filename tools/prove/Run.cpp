/*
 * Translates between a run and its text form, in which commas separate steps and spaces separate
 * the words of a step. Reading throws on a word it doesn't know; writing joins a step to the one
 * before if it presses nothing new. Both directions use the same table of buttons, so a control
 * added there can be both read and written.
 */
#include "Run.h"

#include <array>
#include <charconv>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace {

struct Press {
    const char* Word;
    bool Step::*Button;
};
constexpr std::array Presses{Press{"jump", &Step::Jump}, Press{"parry", &Step::Parry},
    Press{"item", &Step::Item}, Press{"wire", &Step::Wire}};

void Add(Step& step, const std::string& word) {
    if (word == "left" || word == "right") {
        step.Direction = word == "left" ? -1 : 1;
        return;
    }
    for (const Press& press : Presses)
        if (word == press.Word) {
            step.*press.Button = true;
            return;
        }
    throw std::runtime_error(
        Format("'{0}' is no control; expected left, right, jump, parry, item or wire", word));
}

}  // namespace

Run ReadRun(std::string_view text) {
    Run run;
    for (const std::string& part : Split(text, ",")) {
        const std::vector<std::string> words = Split(part, " \n", EmptyPieces::Drop);
        if (words.empty()) throw std::runtime_error("a run has an empty step");
        Step& step = run.emplace_back();
        const char* end = words[0].data() + words[0].size();
        // A number too large for an int leaves Frames at its initial 0, so the check for less than
        // 1 rejects it as well.
        if (std::from_chars(words[0].data(), end, step.Frames).ptr != end || step.Frames < 1)
            throw std::runtime_error(Format("'{0}' is no number of frames", words[0]));
        for (size_t i = 1; i < words.size(); ++i) Add(step, words[i]);
    }
    return run;
}

static std::string WriteStep(const Step& step) {
    std::string text = std::to_string(step.Frames);
    if (step.Direction) text += step.Direction < 0 ? " left" : " right";
    for (const Press& press : Presses)
        if (step.*press.Button) text += std::string(" ") + press.Word;
    return text;
}

std::string WriteRun(const Run& run) {
    std::vector<std::string> steps;
    Step last;
    for (const Step& step : run) {
        // A jump, parry or item of the earlier step doesn't prevent joining, since it is pressed
        // in the first frame only: "12 right jump, 30 right" becomes "42 right jump".
        const bool goesOn = last.Frames > 0 && !step.Jump && !step.Parry && !step.Item &&
                            step.Direction == last.Direction && step.Wire == last.Wire;
        if (goesOn) {
            last.Frames += step.Frames;
            steps.pop_back();
        } else {
            last = step;
        }
        steps.push_back(WriteStep(last));
    }
    return Join(steps, ", ");
}

}  // namespace Orvanta
