#include "core/Log.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <exception>
#include <mutex>
#include <optional>
#include <string>
#include <utility>

namespace Orvanta {

namespace {

// Limits the rate of log lines, so that a remote peer that causes errors can't fill the disk.
class LineLimit {
public:
    // Returns null if the current line must be left out. Otherwise returns how many lines were left out just
    // before it.
    std::optional<int> Pass() {
        const std::lock_guard lock(_mutex);
        const auto now = Clock::now();
        const double seconds = std::chrono::duration<double>(now - _lastCall).count();
        _lastCall = now;
        _allowedLines = std::min(_allowedLines + seconds * LinesPerSecond, MaxBurst);
        if (_allowedLines < 1) {
            ++_linesLeftOut;
            return {};
        }
        _allowedLines -= 1;
        return std::exchange(_linesLeftOut, 0);
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr double MaxBurst = 5000, LinesPerSecond = 100;

    std::mutex _mutex;
    Clock::time_point _lastCall = Clock::now();
    double _allowedLines = MaxBurst;
    int _linesLeftOut = 0;
};

// Returns the text with which a line of this level begins. It is coloured if standard error is a terminal.
const char* PrefixOf(LogLevel level) {
    static const bool isTerminal = isatty(STDERR_FILENO);
    if (level == LogLevel::Error) return isTerminal ? "\x1b[1;31merror:\x1b[0m " : "error: ";
    if (level == LogLevel::Warning) return isTerminal ? "\x1b[1;33mwarning:\x1b[0m " : "warning: ";
    return "";
}

void WriteToStandardError(LogLevel level, std::string_view text) {
    static LineLimit& limit = *new LineLimit;
    const std::optional<int> linesLeftOut = limit.Pass();
    if (!linesLeftOut) return;
    if (*linesLeftOut > 0) std::fprintf(stderr, "(%d lines are left out)\n", *linesLeftOut);
    std::fprintf(stderr, "%s%.*s\n", PrefixOf(level), int(text.size()), text.data());
}

LogSink& Sink() {
    static LogSink& sink = *new LogSink(WriteToStandardError);  // never destroyed: used until exit
    return sink;
}

}  // namespace

void ConsoleLog(LogLevel level, std::string_view text) {
    Sink()(level, text);
}

LogSink ReplaceConsoleLog(LogSink sink) {
    return std::exchange(Sink(), std::move(sink));
}

void LogCurrentException(std::string_view failure) {
    std::string text(failure);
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
