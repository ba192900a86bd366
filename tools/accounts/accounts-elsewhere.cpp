// A service where Kim and Lee have accounts, to try signing in with them. Its row in StageInfo.tsv is what this prints.

#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "support/OpenIdServer.h"

int main(int count, char** arguments) {
    using Orvanta::OpenIdServer;
    const OpenIdServer service(count > 1 ? std::atoi(arguments[1]) : 4710, true);
    std::printf("google_client_id\t%s\ngoogle_client_secret\t%s\ngoogle_address\t%s\n",
        OpenIdServer::ClientId, OpenIdServer::ClientSecret, service.Address().c_str());
    std::fflush(stdout);
    pause();
}
