#include "core/Log.h"

#include <cstdio>
#include <exception>
#include <string>

namespace Orvanta {

namespace {

void ToStandardError(LogLevel level, std::string_view text) {
    const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
    std::fprintf(stderr, "%s%.*s\n", mark, int(text.size()), text.data());
}

LogSink& Sink() {
    static LogSink& sink = *new LogSink(ToStandardError);  // never freed: the last errors come at exit
    return sink;
}

}  // namespace

void ConsoleLog(LogLevel level, std::string_view text) {
    Sink()(level, text);
}

LogSink ReplaceConsoleLog(LogSink sink) {
    return std::exchange(Sink(), std::move(sink));
}

void LogCurrentException(std::string_view what) {
    std::string text(what);
    try {
        throw;
    } catch (const std::exception& error) {
        text.append(": ").append(error.what());
    } catch (...) {
        text.append(": unknown error");
    }
    ConsoleLog(LogLevel::Error, text);
}

}  // namespace Orvanta
