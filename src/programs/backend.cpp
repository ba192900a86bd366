// The game's backend on this machine. The game starts it when no other is configured.

#include <poll.h>
#include <sys/signalfd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <string>
#include <string_view>

#include "LocalBackend.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "storage/DataFolder.h"

namespace {

constexpr const char* usage = R"(orvanta-backend [--with-game] [FOLDER]

Keeps its accounts in the folder, or else in the game's data folder. Clients have to trust the certificate there.

  --with-game  as the game starts it: at any free port instead of 8100, and until its standard input ends
)";

// From now on they no longer end the process by themselves.
int CatchSignalsToEnd() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    sigprocmask(SIG_BLOCK, &signals, nullptr);
    return signalfd(-1, &signals, SFD_CLOEXEC);
}

}  // namespace

int main(int count, char** arguments) {
    using namespace Orvanta;
    umask(0077);  // what it keeps is for this user alone
    Peer peer;
    const Peer::Scope scope(peer);
    const std::filesystem::path own = std::filesystem::read_symlink("/proc/self/exe");
    LocalBackend::Settings settings{.Folder = DataFolder() + "/backend",
        .Port = 8100,
        .ServerProgram = own.parent_path() / "orvanta-headless"};
    pollfd reasonsToEnd[] = {{CatchSignalsToEnd(), POLLIN, 0}, {-1, POLLIN, 0}};
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--with-game") {
            settings.Port = 0;
            reasonsToEnd[1].fd = STDIN_FILENO;
        } else if (!argument.starts_with('-')) {
            settings.Folder = argument;
        } else {
            std::fputs(usage, stderr);
            return 2;
        }
    }
    try {
        const LocalBackend backend(settings);
        std::puts(backend.Address().c_str());  // the game waits for this line
        std::fflush(stdout);
        while (poll(reasonsToEnd, 2, -1) < 0) {
        }
    } catch (const std::exception&) {
        LogCurrentException("The local backend");
        return 1;
    }
}
