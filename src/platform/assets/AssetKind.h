#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "core/TypeName.h"

namespace Orvanta {

// A loaded piece of content. All who ask for it share it.
template <class T>
using Asset = std::shared_ptr<const T>;

// A file of content on its way to becoming an asset.
struct AssetFile {
    std::string Key;   // "level/boost_pad"
    std::string Path;  // ".../content/level/boost_pad.json"
    std::string Content;
};

// Where the assets of a class come from. The class says it itself:
//
//     struct Theme {
//         static constexpr AssetSource Source{.Extension = ".theme.json"};
//         static Theme FromFile(const AssetFile& file);  // throws what is wrong with it
//         ...
//     };
struct AssetSource {
    std::string_view Extension;  // what the key leaves out
    std::array<std::string_view, 2>
        OtherExtensions;  // of other ways to write such a file; the first found counts
    // FromFile takes long and needs nothing but the file: no peer, no log, no other asset. It may then run on
    // another thread while the game goes on.
    bool Slow = false;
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
