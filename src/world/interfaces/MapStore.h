#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "interfaces/Pluggable.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// A server that stores the maps of players. It can have a CDN, from which they are downloaded faster. In the
// default implementation, all tasks fail.
class MapStoreInterface {
public:
    // Thrown if the store has no such file.
    struct NotFound : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    // Thrown by Replace if the file in the store isn't one of the versions that may be replaced.
    struct Conflict : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    virtual ~MapStoreInterface() = default;
    virtual bool Available() { return false; }

    // The address of each map begins with the address of the store or of its CDN.
    virtual std::string StoreAddress() { return "gs://none"; }
    virtual std::string CdnAddress() { return {}; }  // empty if there is no CDN

    // Returns the MD5 digest of a file, in Base64.
    virtual Task<std::string> Checksum(std::string /*address*/, CancelToken) {
        return FailWithoutStore<std::string>();
    }
    virtual Task<std::string> Download(std::string /*address*/, size_t /*maxBytes*/, CancelToken) {
        return FailWithoutStore<std::string>();
    }
    virtual Task<> Upload(std::string /*content*/, std::string /*address*/, CancelToken) {
        return FailWithoutStore();
    }
    // Uploads a file. If there is already a file at this address, replaces it only if `replaceableVersions`
    // contains its checksum, and otherwise throws Conflict. The comparison and the replacement are one atomic
    // operation.
    virtual Task<> Replace(std::string /*content*/, std::string /*address*/,
        std::vector<std::string> /*replaceableVersions*/, CancelToken) {
        return FailWithoutStore();
    }
    virtual Task<> Delete(std::string /*address*/, CancelToken) { return FailWithoutStore(); }

private:
    template <class T = void>
    static Task<T> FailWithoutStore() {
        const TaskSource<T> failure;
        failure.Fail(std::runtime_error("there is no map store"));
        return failure;
    }
};

inline const Pluggable<MapStoreInterface> MapStore;

}  // namespace Orvanta
