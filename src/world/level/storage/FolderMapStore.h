#pragma once

#include "interfaces/MapStore.h"

namespace Orvanta {

// A map store in a local folder, for tests and for game servers on the backend's machine. Replace is only
// atomic if no other process writes to that folder.
//
//     FolderMapStore store(DataFolder() + "/shared");
//     MapStore.Plug(store);
class FolderMapStore : public MapStoreInterface {
public:
    explicit FolderMapStore(std::string folder) : _folder(std::move(folder)) {}

    bool Available() override { return true; }
    std::string StoreAddress() override { return "gs://maps"; }

    Task<std::string> Checksum(std::string address, CancelToken cancel) override;
    Task<std::string> Download(std::string address, size_t maxBytes, CancelToken cancel) override;
    Task<> Upload(std::string content, std::string address, CancelToken cancel) override;
    Task<> Replace(std::string content, std::string address, std::vector<std::string> replaceableVersions,
        CancelToken cancel) override;
    Task<> Delete(std::string address, CancelToken cancel) override;

private:
    std::string PathOf(std::string_view address);
    std::string PathOfExisting(std::string_view address);

    std::string _folder;
};

}  // namespace Orvanta
