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
class Note {
public:
    void Set(std::string_view text) {
        const size_t size = text.copy(_text.data(), _text.size() - 1);
        _text[size] = '\0';
    }
    const char* Text() const { return _text.data(); }

private:
    std::array<char, Size> _text{};
};
Note<PATH_MAX> file;
Note<500> lastWord;
time_t lastSaid = 0;

void Write(int line, std::initializer_list<const char*> texts) {
    for (const char* text : texts)
        if (write(line, text, strlen(text)) < 0) return;
}

void OnCrash(int signal) {
    const char* kind = sigdescr_np(signal);
    Write(STDERR_FILENO, {"error: The program has crashed: ", kind});
    if (time(nullptr) - lastSaid <= 1) Write(STDERR_FILENO, {"; ", lastWord.Text()});
    Write(STDERR_FILENO, {"\n"});
    if (const int note = *file.Text() ? open(file.Text(), O_WRONLY | O_CREAT | O_TRUNC, 0600) : -1; note >= 0)
        Write(note, {kind});
    raise(signal);  // ends the program: SA_RESETHAND has restored the default action
}

}  // namespace

void LogCrashes(const std::string& fileOfKind) {
    file.Set(fileOfKind);
    static std::array<char, 32 * 1024> stack;  // the crash may be an overflow of the usual stack
    const stack_t own{.ss_sp = stack.data(), .ss_flags = 0, .ss_size = stack.size()};
    sigaltstack(&own, nullptr);
    struct sigaction action {};
    action.sa_handler = OnCrash;
    action.sa_flags = int(SA_RESETHAND) | SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

void RememberLibraryMessage(std::string_view text) {
    static std::mutex guard;
    const std::lock_guard lock(guard);
    lastWord.Set(text);
    lastSaid = time(nullptr);
}

}  // namespace Orvanta
