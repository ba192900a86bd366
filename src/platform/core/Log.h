#pragma once

#include <functional>
#include <string_view>

namespace Orvanta {

enum class LogLevel { Info, Warning, Error };

// The console log of the process, standard error unless something else takes it.
void ConsoleLog(LogLevel level, std::string_view text);
inline void ConsoleLog(std::string_view text) { ConsoleLog(LogLevel::Info, text); }

// Gives the log to somebody else, and the one who had it back.
using LogSink = std::function<void(LogLevel, std::string_view)>;
LogSink ReplaceConsoleLog(LogSink sink);

// "what failed: the text of the exception that is being handled"
void LogCurrentException(std::string_view what);

}  // namespace Orvanta
