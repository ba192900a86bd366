// The program of the backend. The game starts it if no other backend is configured.

#include <google/protobuf/stubs/logging.h>
#include <grpc/support/log.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/signalfd.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>
#include <system_error>

#include "BackendServer.h"
#include "assets/ContentFolders.h"
#include "core/Crashes.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "core/Text.h"
#include "matches/ServerPass.h"
#include "network/transport/OwnAddress.h"
#include "storage/DataFolder.h"
#include "web/CertificateFingerprint.h"

namespace {

constexpr const char* usage = R"(orvanta-backend [--open] [--with-game] [FOLDER]

Keeps its accounts in FOLDER, by default in the game's data folder. Clients have to trust the certificate
there.

  --open       accepts players from other machines, at port 8100
  --with-game  for the game, which starts the backend like that: uses any free port unless --open is given,
               and ends when its standard input is closed
)";

// Raises the limit of open files. Each connection is one, and most systems allow only 1024 by default.
void RaiseFileLimit() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

// Returns a file descriptor that becomes readable on SIGINT or SIGTERM. These signals no longer end the
// process by themselves.
int CreateEndSignalFd() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    sigprocmask(SIG_BLOCK, &signals, nullptr);
    return signalfd(-1, &signals, SFD_CLOEXEC);
}

// Lets the game server check the content in ORVANTA_CONTENT, because the backend reads only its tables.
// Otherwise, players on other machines would be the first to notice mistakes in the rest.
void CheckContent(const std::string& program) {
    const pid_t check = fork();
    if (check == 0) {
        execl(program.c_str(), program.c_str(), "--check", "--open", nullptr);
        _exit(127);
    }
    int status = -1;
    waitpid(check, &status, 0);
    if (status)
        throw std::runtime_error(
            Orvanta::Format("--open: {0} has found problems in ORVANTA_CONTENT", program));
}

void PrintHowToConnect(
    const Orvanta::BackendServer& backend, const Orvanta::BackendServer::Settings& settings) {
    std::fprintf(stderr, R"(Others can join with: ./play --backend %s
Their game shows them this server's mark: %s
Other machines can run its races, with a copy of %s/%s beside ./play:
    ./play --headless -orchestrator-address %s:%d -orchestrator-cert %s -enable-bots true
)",
        settings.OpenAt.c_str(), Orvanta::FingerprintOf(backend.Certificate()).c_str(),
        settings.Folder.c_str(), Orvanta::Backend::ServerPassFile, settings.OpenAt.c_str(), settings.Port,
        Orvanta::Backend::ServerPassFile);
}

}  // namespace

int main(int count, char** arguments) {
    using namespace Orvanta;
    umask(0077);  // other users of the machine can't read the backend's files
    RaiseFileLimit();
    signal(SIGPIPE, SIG_IGN);  // the game may end before it has read the address
    LogCrashes();
    // gRPC and Protocol Buffers log each malformed message, so clients could fill the log. A crash report has
    // gRPC's last message.
    if (!std::getenv("GRPC_VERBOSITY"))
        gpr_set_log_function([](gpr_log_func_args* entry) { RememberLibraryMessage(entry->message); });
    google::protobuf::SetLogHandler(nullptr);
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    BackendServer::Settings settings{.Folder = DataFolder() + "/backend",
        .Port = 8100,
        .ContentFolders = AddedContentFolders(),
        .ServerProgram = program.parent_path() / "orvanta-headless"};
    pollfd endEvents[] = {{CreateEndSignalFd(), POLLIN, 0}, {-1, POLLIN, 0}};
    bool isOpen = false, isWithGame = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--with-game") {
            isWithGame = true;
            endEvents[1].fd = STDIN_FILENO;
        } else if (argument == "--open") {
            isOpen = true;
        } else if (argument == "--help" || argument == "-h") {
            std::fputs(usage, stdout);
            return 0;
        } else if (!argument.starts_with('-')) {
            settings.Folder = argument;
        } else {
            std::fputs(usage, stderr);
            return 2;
        }
    }
    try {
        if (isOpen) settings.OpenAt = AddressOnNetwork();
        if (isOpen && settings.OpenAt.empty())
            throw std::runtime_error("--open: this machine is on no network");
        if (isOpen && !isWithGame && !settings.ContentFolders.empty()) CheckContent(settings.ServerProgram);
        if (isWithGame && !isOpen) settings.Port = 0;
        const BackendServer backend(settings);
        if (isOpen) PrintHowToConnect(backend, settings);
        std::puts(backend.Address().c_str());  // the game waits for this line
        std::fflush(stdout);
        while (poll(endEvents, 2, -1) < 0) {
        }
    } catch (const std::exception& error) {
        LogCurrentException("The backend has failed");
        const auto* reason = dynamic_cast<const std::system_error*>(&error);
        if (reason && reason->code() == std::errc::address_in_use) std::puts("the port is taken");
        return 1;
    }
}
