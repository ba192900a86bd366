// An OpenID provider with accounts for Kim and Lee, for testing the sign-in with external accounts.

#include <unistd.h>

#include <cstdio>

#include "support/OpenIdServer.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::fputs("openid-test-server FOLDER, from the project's folder\n", stderr);
        return 2;
    }
    // The port is fixed, because the backend identifies an external account by its provider's address.
    constexpr int port = 8190;
    constexpr bool showsChoice = true;
    const Orvanta::OpenIdServer service(port, showsChoice);
    service.WriteContent(arguments[1], service.Address());
    std::printf("Until this ends, players can sign in here: ORVANTA_CONTENT=%s ./play\n", arguments[1]);
    std::fflush(stdout);
    pause();
}
