#include "objects/templates/TemplateFile.h"

namespace Orvanta {

namespace {

// Adds the number of values that begin before `wanted` in the text. Returns whether `wanted` was found.
bool CountUpTo(const Json& wanted, const Json& from, size_t& count) {
    if (&from == &wanted) return true;
    ++count;
    if (!from.is_structured()) return false;
    return std::any_of(
        from.begin(), from.end(), [&](const Json& each) { return CountUpTo(wanted, each, count); });
}

// Finds the values in a JSON text that was already parsed, so it is known to be valid.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _text(text) {}

    // Returns the position at which the next value begins.
    size_t NextValue() {
        for (;;) {
            SkipSpace();
            const size_t start = _at;
            if (Skip("{[")) return start;
            if (Skip("}],:")) continue;
            if (!Skip("\"")) {
                _at = std::min(_text.find_first_of(",]} \t\r\n/", _at), _text.size());
                return start;
            }
            while (_text[_at] != '"') _at += _text[_at] == '\\' ? 2 : 1;
            ++_at;
            SkipSpace();
            if (_at == _text.size() || _text[_at] != ':') return start;  // else it is a member's name
        }
    }

private:
    bool Skip(std::string_view any) {
        const bool skips = _at < _text.size() && any.find(_text[_at]) != any.npos;
        _at += skips;
        return skips;
    }

    void SkipSpace() {
        for (;;) {
            _at = std::min(_text.find_first_not_of(" \t\r\n", _at), _text.size());
            if (_text.substr(_at, 2) == "//")
                _at = std::min(_text.find('\n', _at), _text.size());
            else if (_text.substr(_at, 2) == "/*")
                _at = _text.find("*/", _at + 2) + 2;
            else
                return;
        }
    }

    std::string_view _text;
    size_t _at = 0;
};

}  // namespace

int TemplateFile::LineOf(const Json& value) const {
    if (Text.empty()) return 0;
    size_t before = 0;
    CountUpTo(value, Root, before);
    Scanner scanner(Text);
    while (before-- > 0) scanner.NextValue();
    return 1 + int(std::count(Text.begin(), Text.begin() + ptrdiff_t(scanner.NextValue()), '\n'));
}

}  // namespace Orvanta
