#pragma once

#include <filesystem>
#include <string>

#include "ports/Port.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Where players' maps are kept for others, by path. Operations fail when there is no store.
class MapStorePort {
public:
    virtual ~MapStorePort() = default;
    virtual bool Available() { return false; }
    // Base64 of the MD5 digest; empty if the store has no such file.
    virtual Task<std::string> Checksum(std::string /*path*/, CancelToken) { return None<std::string>(); }
    virtual Task<> Download(std::string /*path*/, std::filesystem::path /*to*/, CancelToken) { return None(); }
    virtual Task<> Upload(std::filesystem::path /*from*/, std::string /*path*/, CancelToken) { return None(); }
    virtual Task<> Delete(std::string /*path*/, CancelToken) { return None(); }

private:
    template <class T = void>
    static Task<T> None() {
        const TaskSource<T> answer;
        answer.Fail(std::runtime_error("there is no map store"));
        return answer;
    }
};

inline const Port<MapStorePort> MapStore;

}  // namespace Orvanta
