#include "screens/Words.h"

#include <QtQml/QQmlEngine>
#include <QtQml/QQmlPropertyMap>
#include <regex>

#include "app/QmlFiles.h"
#include "core/Files.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"

namespace Orvanta {

namespace {

using ReadFunction = WordSource::Words (*)();
// The function of the client's WordSource. That is a static variable, whose constructor stores the function
// here. This may happen before the static variables of this file are initialised, so this one must be
// `constinit`: otherwise, its initialisation could overwrite the function.
constinit ReadFunction readFromSource = [] { return WordSource::Words(); };

// Returns the translated texts by their keys, or none if there is no WordSource.
WordSource::Words ReadTexts() {
    return readFromSource();
}

class TranslatedWords final : public QQmlPropertyMap, Listener<LanguageEvent> {
public:
    TranslatedWords() {
        Read();
        StartListening();
    }

private:
    void OnEvent(const LanguageEvent& /*language*/) override { Read(); }
    void Read() {
        // All texts are inserted at once. Single insertions would be slow, since each changes the map's QML
        // type.
        QVariantHash texts;
        for (const auto& [key, text] : ReadTexts())
            texts[QString::fromStdString(key)] = QString::fromStdString(text);
        insert(texts);
    }
};

}  // namespace

WordSource::WordSource(Words (*read)()) {
    readFromSource = read;
}

std::string FindUnknownTextKeys() {
    static const std::regex usedKey(R"(\bWords\.(\w+))");  // "btn_yes" in "Words.btn_yes"
    const WordSource::Words texts = ReadTexts();
    std::string problems;
    for (const std::string& path : AllQmlFiles()) {
        int lineNumber = 0;
        for (const std::string& line : Split(ReadFile(path), "\n")) {
            ++lineNumber;
            for (std::sregex_iterator match(line.begin(), line.end(), usedKey), end; match != end; ++match) {
                const std::string key = (*match)[1];
                if (!texts.contains(key))
                    problems += Format("{0}:{1}: there is no text '{2}'\n", path, lineNumber, key);
            }
        }
    }
    return problems;
}

void RegisterWords() {
    qmlRegisterSingletonType<QQmlPropertyMap>(
        "Orvanta", 1, 0, "Words", [](QQmlEngine*, QJSEngine*) -> QObject* { return new TranslatedWords; });
}

}  // namespace Orvanta
