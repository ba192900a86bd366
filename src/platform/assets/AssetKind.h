#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "core/TypeName.h"

namespace Orvanta {

// A loaded content file, shared by all code that uses it.
template <class T>
using Asset = std::shared_ptr<const T>;

// A content file that is being made into an asset.
struct AssetFile {
    std::string Key;   // "templates/bell"
    std::string Path;  // ".../content/templates/bell.template.json"
    std::string Content;
};

// Describes the files from which the assets of a class are loaded. The class has a static member of this
// type:
//
//     struct Theme {
//         static constexpr AssetSource Source{.Extension = ".theme.json"};
//         static Theme FromFile(const AssetFile& file);  // throws if the file is invalid
//         ...
//     };
struct AssetSource {
    std::string_view Extension;  // such as ".theme.json"; keys don't contain it
    // Further extensions, for files in other formats. Each folder is searched for Extension first, then for
    // these in order.
    std::array<std::string_view, 2> OtherExtensions;
    // True if FromFile is too slow for the main thread. LoadAsync then calls it on another thread, so
    // FromFile must not use the game instance, the log or other assets.
    bool SlowToMake = false;
};

namespace detail {

using AnyAsset = std::shared_ptr<const void>;

struct AssetKind {
    std::string_view name;
    AssetSource source;
    AnyAsset (*read)(const AssetFile& file);
};

template <class T>
inline constexpr AssetKind assetKind{TypeName<T>(), T::Source,
    [](const AssetFile& file) -> AnyAsset { return std::shared_ptr<const T>(new T(T::FromFile(file))); }};

}  // namespace detail
}  // namespace Orvanta
