#pragma once

#include <functional>
#include <string_view>
#include <utility>

namespace Orvanta {

enum class LogLevel { Info, Warning, Error };

// Writes a line to the log of the process: standard error, unless ReplaceConsoleLog has set another sink.
void ConsoleLog(LogLevel level, std::string_view text);
inline void ConsoleLog(std::string_view text) {
    ConsoleLog(LogLevel::Info, text);
}

using LogSink = std::function<void(LogLevel, std::string_view)>;
// Sets the function that gets all lines of the log, and returns the previous one.
LogSink ReplaceConsoleLog(LogSink sink);

// Sends all lines of the log to another function until the scope ends.
class LogRedirection {
public:
    explicit LogRedirection(LogSink sink) : _previousSink(ReplaceConsoleLog(std::move(sink))) {}
    ~LogRedirection() { ReplaceConsoleLog(std::move(_previousSink)); }
    LogRedirection(const LogRedirection&) = delete;
    LogRedirection& operator=(const LogRedirection&) = delete;

private:
    LogSink _previousSink;
};

// Logs the exception that is being handled, after a text that names the failed operation: "Can't load a
// picture: <reason>". Call this in a catch block.
void LogCurrentException(std::string_view failure);

}  // namespace Orvanta
