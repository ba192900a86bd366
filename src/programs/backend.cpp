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

struct Options {
    std::string Folder;  // empty for the default
    bool IsOpen = false, IsWithGame = false;
};

// Prints the usage and exits if an argument asks for help or is unknown.
Options ReadOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--with-game") {
            options.IsWithGame = true;
        } else if (argument == "--open") {
            options.IsOpen = true;
        } else if (argument == "--help" || argument == "-h") {
            std::fputs(usage, stdout);
            std::exit(0);
        } else if (!argument.starts_with('-')) {
            options.Folder = argument;
        } else {
            std::fputs(usage, stderr);
            std::exit(2);
        }
    }
    return options;
}

// Raises the limit of open files. Each connection is one, and most systems allow only 1024 by default.
void RaiseFileLimit() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

// gRPC and Protocol Buffers log each malformed message, so clients could fill the log. This function switches
// these logs off. A crash report still contains gRPC's last message.
void SilenceLibraries() {
    if (!std::getenv("GRPC_VERBOSITY"))
        gpr_set_log_function(
            [](gpr_log_func_args* entry) { Orvanta::RememberLibraryMessage(entry->message); });
    google::protobuf::SetLogHandler(nullptr);
}

// Returns a file descriptor that becomes readable on SIGINT or SIGTERM. These signals no longer end the
// process by themselves.
int CreateEndSignalFd() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    sigprocmask(SIG_BLOCK, &signals, nullptr);
    constexpr int newDescriptor = -1;
    return signalfd(newDescriptor, &signals, SFD_CLOEXEC);
}

// Waits for SIGINT or SIGTERM. If the game has started the backend, also ends when the game closes this
// program's standard input.
void WaitForEnd(int endSignalFd, bool isWithGame) {
    constexpr int ignoredFd = -1, noTimeout = -1;
    pollfd endEvents[] = {{.fd = endSignalFd, .events = POLLIN, .revents = 0},
        {.fd = isWithGame ? STDIN_FILENO : ignoredFd, .events = POLLIN, .revents = 0}};
    while (poll(endEvents, std::size(endEvents), noTimeout) < 0) {  // another signal has interrupted the wait
    }
}

// Throws if the backend should be open to other machines, but this machine is on no network.
Orvanta::BackendServer::Settings CreateSettings(const Options& options) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    constexpr int openPort = 8100, anyFreePort = 0;
    const bool isOnlyForGame = options.IsWithGame && !options.IsOpen;
    Orvanta::BackendServer::Settings settings{
        .Folder = options.Folder.empty() ? Orvanta::DataFolder() + "/backend" : options.Folder,
        .Port = isOnlyForGame ? anyFreePort : openPort,
        .ContentFolders = Orvanta::AddedContentFolders(),
        .ServerProgram = program.parent_path() / "orvanta-headless"};
    if (!options.IsOpen) return settings;
    settings.OpenAt = Orvanta::AddressOnNetwork();
    if (settings.OpenAt.empty()) throw std::runtime_error("--open: this machine is on no network");
    return settings;
}

// Lets the game server check the content in ORVANTA_CONTENT, because the backend reads only the tables.
// Without this check, players on other machines would be the first to notice mistakes in the other files.
void CheckContent(const std::string& serverProgram) {
    const pid_t check = fork();
    if (check == 0) {
        execl(serverProgram.c_str(), serverProgram.c_str(), "--check", "--open", nullptr);
        constexpr int programNotFound = 127;  // the exit code that shells use
        _exit(programNotFound);
    }
    int status = -1;
    waitpid(check, &status, 0);
    if (status != 0)
        throw std::runtime_error(
            Orvanta::Format("--open: {0} has found problems in ORVANTA_CONTENT", serverProgram));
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
    const Options options = ReadOptions(count, arguments);
    umask(0077);  // other users of the machine can't read the backend's files
    RaiseFileLimit();
    signal(SIGPIPE, SIG_IGN);  // the game may end before it has read the address
    LogCrashes();
    SilenceLibraries();
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // Must be called before other threads start, so that these threads block the signals too.
    const int endSignalFd = CreateEndSignalFd();
    try {
        const BackendServer::Settings settings = CreateSettings(options);
        // The game checks its content itself before it starts the backend.
        if (options.IsOpen && !options.IsWithGame && !settings.ContentFolders.empty())
            CheckContent(settings.ServerProgram);
        const BackendServer backend(settings);
        if (options.IsOpen) PrintHowToConnect(backend, settings);
        std::puts(backend.Address().c_str());  // the game waits for this line
        std::fflush(stdout);
        WaitForEnd(endSignalFd, options.IsWithGame);
    } catch (const std::exception& error) {
        LogCurrentException("The backend has failed");
        const auto* systemError = dynamic_cast<const std::system_error*>(&error);
        const bool isPortTaken = systemError && systemError->code() == std::errc::address_in_use;
        if (isPortTaken) std::puts("the port is taken");  // the game reads this line
        return 1;
    }
}
