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

using ReadWordsFunction = WordSource::Words (*)();
// Returns the texts of the client's WordSource, or none until the client has defined one. The client does
// that while static variables are initialised, so this variable must be `constinit`.
constinit ReadWordsFunction readWords = [] { return WordSource::Words(); };

class TranslatedWords final : public QQmlPropertyMap, Listener<LanguageEvent> {
public:
    TranslatedWords() {
        Read();
        StartListening();
    }

private:
    void OnEvent(const LanguageEvent& /*language*/) override { Read(); }
    void Read() {
        // All words are inserted at once. Single insertions would be slow, since each changes the map's QML
        // type.
        QVariantHash words;
        for (const auto& [key, text] : readWords())
            words[QString::fromStdString(key)] = QString::fromStdString(text);
        insert(words);
    }
};

}  // namespace

WordSource::WordSource(Words (*read)()) {
    readWords = read;
}

std::string FindUnknownWords() {
    static const std::regex usedWord(R"(\bWords\.(\w+))");
    const WordSource::Words words = readWords();
    std::string problems;
    for (const std::string& path : AllQmlFiles()) {
        int lineNumber = 0;
        for (const std::string& line : Split(ReadFile(path), "\n")) {
            ++lineNumber;
            for (std::sregex_iterator word(line.begin(), line.end(), usedWord), end; word != end; ++word)
                if (!words.contains((*word)[1]))
                    problems +=
                        Format("{0}:{1}: there is no text '{2}'\n", path, lineNumber, (*word)[1].str());
        }
    }
    return problems;
}

void RegisterWords() {
    qmlRegisterSingletonType<QQmlPropertyMap>(
        "Orvanta", 1, 0, "Words", [](QQmlEngine*, QJSEngine*) -> QObject* { return new TranslatedWords; });
}

}  // namespace Orvanta
