#include "core/Log.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <exception>
#include <mutex>
#include <string>
#include <utility>

namespace Orvanta {

namespace {

// Limits the rate of log lines, so that a remote peer that causes errors can't fill the disk.
class Allowance {
public:
    // Returns how many lines were left out before this one, or -1 if this one must be left out too.
    int Take() {
        const std::lock_guard lock(_guard);
        const auto now = std::chrono::steady_clock::now();
        const std::chrono::duration<double> passed = now - std::exchange(_last, now);
        _lines = std::min(_lines + passed.count() * ASecond, AtOnce);
        if (_lines < 1) return ++_leftOut, -1;
        _lines -= 1;
        return std::exchange(_leftOut, 0);
    }

private:
    static constexpr double AtOnce = 5000, ASecond = 100;
    std::mutex _guard;
    std::chrono::steady_clock::time_point _last = std::chrono::steady_clock::now();
    double _lines = AtOnce;
    int _leftOut = 0;
};

// Returns what a line of this level begins with, in colour if a terminal shows it.
const char* MarkOf(LogLevel level) {
    static const bool isTerminal = isatty(STDERR_FILENO);
    if (level == LogLevel::Error) return isTerminal ? "\x1b[1;31merror:\x1b[0m " : "error: ";
    if (level == LogLevel::Warning) return isTerminal ? "\x1b[1;33mwarning:\x1b[0m " : "warning: ";
    return "";
}

void ToStandardError(LogLevel level, std::string_view text) {
    static Allowance& allowance = *new Allowance;
    const int leftOut = allowance.Take();
    if (leftOut < 0) return;
    if (leftOut > 0) std::fprintf(stderr, "(%d lines are left out)\n", leftOut);
    std::fprintf(stderr, "%s%.*s\n", MarkOf(level), int(text.size()), text.data());
}

LogSink& Sink() {
    static LogSink& sink = *new LogSink(ToStandardError);  // never destroyed: used until exit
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
