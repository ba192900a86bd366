#include "objects/templates/TemplateFile.h"

namespace Orvanta {

namespace {

// Searches for `wanted` in `value` and its members, in the order of the text. Increases `count` for each
// value that begins before `wanted`. Returns whether `wanted` was found.
bool CountValuesBefore(const Json& wanted, const Json& value, size_t& count) {
    if (&value == &wanted) return true;
    ++count;
    if (!value.is_structured()) return false;
    return std::any_of(value.begin(), value.end(),
        [&](const Json& member) { return CountValuesBefore(wanted, member, count); });
}

// Finds the values in a JSON text that was already parsed, so it is known to be valid.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _text(text) {}

    // Goes to the next value and returns the position at which it begins.
    size_t NextValue() {
        for (;;) {
            SkipSpace();
            const size_t start = _position;
            if (SkipAnyOf("{[")) return start;
            if (SkipAnyOf("}],:")) continue;
            const bool isString = SkipAnyOf("\"");
            if (!isString) {
                SkipNumberOrWord();
                return start;
            }
            SkipRestOfString();
            SkipSpace();
            const bool isName = _position < _text.size() && _text[_position] == ':';
            if (!isName) return start;
        }
    }

private:
    bool SkipAnyOf(std::string_view characters) {
        if (_position >= _text.size() || characters.find(_text[_position]) == characters.npos) return false;
        ++_position;
        return true;
    }

    void SkipNumberOrWord() {
        _position = std::min(_text.find_first_of(",]} \t\r\n/", _position), _text.size());
    }

    void SkipRestOfString() {
        while (_text[_position] != '"') _position += _text[_position] == '\\' ? 2 : 1;
        ++_position;
    }

    void SkipSpace() {
        for (;;) {
            _position = std::min(_text.find_first_not_of(" \t\r\n", _position), _text.size());
            if (_text.substr(_position, 2) == "//")
                _position = std::min(_text.find('\n', _position), _text.size());
            else if (_text.substr(_position, 2) == "/*")
                _position = _text.find("*/", _position + 2) + 2;
            else
                return;
        }
    }

    std::string_view _text;
    size_t _position = 0;
};

}  // namespace

int TemplateFile::LineOf(const Json& value) const {
    if (Text.empty()) return 0;
    // The JSON library doesn't say where a value stands in the text. So count the values before it in Root,
    // which has the same order, and skip as many values in the text.
    size_t valuesBefore = 0;
    CountValuesBefore(value, Root, valuesBefore);
    Scanner scanner(Text);
    for (size_t i = 0; i < valuesBefore; ++i) scanner.NextValue();
    const size_t position = scanner.NextValue();
    return 1 + int(std::count(Text.begin(), Text.begin() + ptrdiff_t(position), '\n'));
}

}  // namespace Orvanta
