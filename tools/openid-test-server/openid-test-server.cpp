// A service where Kim and Lee have accounts, to try signing in with them.

#include <unistd.h>

#include <cstdio>

#include "support/OpenIdServer.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::fputs("openid-test-server FOLDER, from the project's folder\n", stderr);
        return 2;
    }
    // The same each time: backends know Kim and Lee by where they have their accounts.
    constexpr int port = 8190;
    const Orvanta::OpenIdServer service(port, true);
    service.WriteContent(arguments[1], service.Address());
    std::printf("Until this ends, players can sign in here: ORVANTA_CONTENT=%s ./play\n", arguments[1]);
    std::fflush(stdout);
    pause();
}
