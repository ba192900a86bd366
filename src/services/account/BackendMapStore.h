/*
 * Implements the map store interface without fields of its own, so the current region and the
 * signed-in player, which are kept elsewhere, decide where a call goes.
 */
#pragma once

#include "calls/MapFiles.h"
#include "connection/calls/RpcError.h"
#include "interfaces/MapStore.h"

namespace Orvanta {

// Reads and writes maps through the backend, which stores them beside the accounts.
class BackendMapStore : public MapStoreInterface {
public:
    // Doesn't test the connection. A backend that can't be reached shows up as an exception from
    // the file methods.
    bool Available() override { return true; }
    std::string StoreAddress() override;
    std::string CdnAddress() override;

    Task<std::string> Checksum(std::string address, CancelToken cancel) override;
    Task<std::string> Download(std::string address, size_t maxBytes, CancelToken cancel) override;
    Task<> Upload(std::string content, std::string address, CancelToken cancel) override;
    Task<> Replace(std::string content, std::string address, std::vector<std::string> replaceableVersions,
        CancelToken cancel) override;
    Task<> Delete(std::string address, CancelToken cancel) override;
};

}  // namespace Orvanta
