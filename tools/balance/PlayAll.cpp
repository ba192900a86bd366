/*
 * Distributes the matches over forked processes and merges their statistics. Each child writes its
 * sums to a temporary file that the parent opened before the fork, and the parent waits for the
 * child before it reads them.
 */
#include "PlayAll.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

static int WorkerCount() {
    const char* setting = std::getenv("BALANCE_WORKERS");
    // hardware_concurrency may return 0 if the number is unknown, hence the minimum of 1.
    return std::max(setting ? std::stoi(setting) : int(std::thread::hardware_concurrency()), 1);
}

// Each process writes its statistics to a temporary file.
Figures PlayAll(int count, const std::function<void(int number, Figures& figures)>& play) {
    const int workers = std::min(count, WorkerCount());
    std::vector<std::pair<pid_t, FILE*>> processes;
    for (int worker = 0; worker < workers; ++worker) {
        FILE* file = std::tmpfile();
        if (!file) throw std::runtime_error("can't create a temporary file");
        const pid_t child = fork();
        if (child < 0) throw std::runtime_error("can't start another process");
        if (child > 0) {
            processes.emplace_back(child, file);
            continue;
        }
        int exitCode = 0;
        try {
            Figures figures;
            // With 10 matches and 4 workers, worker 1 plays the matches 1, 5 and 9.
            for (int i = worker; i < count; i += workers) play(i, figures);
            figures.Write(file);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            exitCode = 1;
        }
        std::fflush(file);
        // _exit runs no destructors or exit handlers inherited from the parent and doesn't flush
        // streams, so the file is flushed before.
        _exit(exitCode);
    }
    Figures sum;
    bool isComplete = true;
    for (const auto& [child, file] : processes) {
        int status = 0;
        waitpid(child, &status, 0);
        isComplete = isComplete && status == 0;
        // Parent and child share the file position, which is at the end after the child has
        // written.
        std::rewind(file);
        sum.Read(file);
        std::fclose(file);
    }
    if (!isComplete) throw std::runtime_error("some matches have failed");
    return sum;
}
