#pragma once

#include <functional>
#include <string>

namespace Orvanta {

// If this is set, it is called on the thread that set it before a file is replaced or deleted. With it, a
// test can check what a crash between any two changes leaves on disk.
extern thread_local std::function<void(const std::string& file)>* FileChanges;

}  // namespace Orvanta
