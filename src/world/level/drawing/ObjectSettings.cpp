#include "level/drawing/ObjectSettings.h"

#include "core/Text.h"

namespace Orvanta {

ObjectSettings ObjectSettings::Read(const Drawing& drawing, const Drawing::Entry& entry) {
    std::vector<std::string> words(1);
    bool quoted = false;
    for (const char c : entry.Text) {
        if (c == '"')
            quoted = !quoted;
        else if (c == ' ' && !quoted)
            words.emplace_back();
        else
            words.back() += c;
    }
    if (quoted) drawing.Fail(entry.Line, "a quote is missing");

    ObjectSettings settings;
    for (const std::string& word : words) {
        const size_t equals = word.find('=');
        if (word.empty()) continue;
        if (equals != word.npos && word.starts_with("to="))
            settings.To = word.substr(3);
        else if (equals != word.npos && word.starts_with("ride="))
            settings.Ride = word.substr(5);
        else if (equals != word.npos)
            settings.Values.emplace_back(word.substr(0, equals), word.substr(equals + 1));
        else if (settings.Kind.empty())
            settings.Kind = word;
        else
            drawing.Fail(entry.Line, Format("'{0}' is no setting: write name=value", word));
    }
    return settings;
}

}  // namespace Orvanta
