#pragma once

#include <functional>
#include <string>

namespace Orvanta {

// If a test sets this function, it is called before each file that the same thread replaces or deletes. With
// it, the test can check what a crash between any two changes leaves on disk.
extern thread_local std::function<void(const std::string& file)>* BeforeFileChange;

}  // namespace Orvanta
