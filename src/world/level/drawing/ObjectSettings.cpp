#include "level/drawing/ObjectSettings.h"

#include "core/Text.h"

namespace Orvanta {

// Splits the entry at spaces outside of quotes.
static std::vector<std::string> SplitIntoWords(const Drawing& drawing, const Drawing::Entry& entry) {
    std::vector<std::string> words(1);
    bool isQuoted = false;
    for (const char c : entry.Text) {
        if (c == '"')
            isQuoted = !isQuoted;
        else if (c == ' ' && !isQuoted)
            words.emplace_back();
        else
            words.back() += c;
    }
    if (isQuoted) drawing.Fail(entry.Line, "a quote is missing");
    return words;
}

// Reads the kind of an object and its settings from an entry such as "ItemBox ItemId=3". The words "to=" and
// "ride=" aren't settings: they say with what the object is connected, and how it rides a rail.
ObjectSettings ObjectSettings::Read(const Drawing& drawing, const Drawing::Entry& entry) {
    ObjectSettings settings;
    for (const std::string& word : SplitIntoWords(drawing, entry)) {
        if (word.empty()) continue;
        const size_t equals = word.find('=');
        if (equals == word.npos) {
            if (!settings.Kind.empty())
                drawing.Fail(entry.Line, Format("'{0}' is no setting: write name=value", word));
            settings.Kind = word;
            continue;
        }
        const std::string name = word.substr(0, equals), value = word.substr(equals + 1);
        if (name == "to")
            settings.Target = value;
        else if (name == "ride")
            settings.RideMode = value;
        else
            settings.Values.emplace_back(name, value);
    }
    return settings;
}

}  // namespace Orvanta
