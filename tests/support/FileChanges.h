#pragma once

#include <functional>
#include <string>

namespace Orvanta {

// A program can end between any two changes on disk. Whoever sets this hears, on its own thread, which file is about to change: they are
// only ever replaced and deleted (core/Files.h).
extern thread_local std::function<void(const std::string& file)>* FileChanges;

}  // namespace Orvanta
