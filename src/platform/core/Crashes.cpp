/*
 * Reports fatal signals from within a signal handler, using buffers that were filled beforehand.
 * LogCrashes stores the file path before it installs OnCrash, so the handler finds it ready.
 * RememberLibraryMessage leaves a text and its time in globals, from which OnCrash decides whether
 * to report the text.
 */
#include "core/Crashes.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <climits>
#include <csignal>
#include <cstring>
#include <ctime>
#include <mutex>

namespace Orvanta {

namespace {

// A text in a fixed buffer, since a signal handler must not allocate memory.
template <size_t Size>
class FixedText {
public:
    void Set(std::string_view text) {
        // Cuts longer texts to leave room for the terminator: a FixedText<500> keeps at most 499
        // characters.
        const size_t size = text.copy(_text.data(), _text.size() - 1);
        _text[size] = '\0';
    }
    const char* Text() const { return _text.data(); }
    bool Empty() const { return _text[0] == '\0'; }

private:
    std::array<char, Size> _text{};
};
FixedText<PATH_MAX> crashFile;
FixedText<500> libraryMessage;
time_t libraryMessageTime = 0;  // in seconds

void Write(int file, std::initializer_list<const char*> texts) {
    for (const char* text : texts)
        if (write(file, text, strlen(text)) < 0) return;
}

void WriteCrashFile(const char* signalName) {
    if (crashFile.Empty()) return;
    const int file = open(crashFile.Text(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    if (file >= 0) Write(file, {signalName});
}

void OnCrash(int signal) {
    const char* signalName = sigdescr_np(signal);
    Write(STDERR_FILENO, {"error: The program has crashed: ", signalName});
    // Both times are whole seconds, so a message from 10.1 still counts as recent at 11.9. Without
    // a message, the stored time is 0 and the difference is huge.
    const bool isMessageRecent = time(nullptr) - libraryMessageTime <= 1;
    if (isMessageRecent) Write(STDERR_FILENO, {"; ", libraryMessage.Text()});
    Write(STDERR_FILENO, {"\n"});
    WriteCrashFile(signalName);
    // The signal is blocked while its handler runs, so the default action follows when OnCrash
    // returns.
    raise(signal);  // ends the program: SA_RESETHAND has restored the default action
}

}  // namespace

void LogCrashes(const std::string& file) {
    crashFile.Set(file);
    // Static, because the handler needs this memory after LogCrashes has returned.
    static std::array<char, 32 * 1024> stackMemory;  // the crash may be an overflow of the usual stack
    const stack_t signalStack{.ss_sp = stackMemory.data(), .ss_flags = 0, .ss_size = stackMemory.size()};
    sigaltstack(&signalStack, nullptr);
    struct sigaction action {};
    action.sa_handler = OnCrash;
    action.sa_flags = int(SA_RESETHAND) | SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

void RememberLibraryMessage(std::string_view text) {
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    libraryMessage.Set(text);
    libraryMessageTime = time(nullptr);
}

}  // namespace Orvanta
