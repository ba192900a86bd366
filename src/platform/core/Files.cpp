#include "core/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void ThrowError(std::string_view operation, std::string_view path, int errorNumber) {
    throw std::runtime_error(Format("can't {0} {1}: {2}", operation, path, std::strerror(errorNumber)));
}

void ThrowUnlessMissing(std::string_view operation, const std::string& path, std::error_code error) {
    if (error && error != std::errc::no_such_file_or_directory) ThrowError(operation, path, error.value());
}

// An open file. Its member functions throw errors that name its path.
class File {
public:
    File(const std::string& path, int flags, std::string_view operation, mode_t permissions = 0666)
        : _path(path),
          _operation(operation) {
        _file = int(Checked(TEMP_FAILURE_RETRY(open(path.c_str(), flags | O_CLOEXEC, permissions))));
    }
    ~File() { close(_file); }
    File(const File&) = delete;

    std::string Read() {
        struct stat status {};
        Checked(fstat(_file, &status));
        std::string content(size_t(status.st_size) + 1, '\0');  // 1 more, so that the next read finds the end
        size_t length = 0;
        for (;;) {
            char* const freeSpace = content.data() + length;
            const size_t count = Checked(TEMP_FAILURE_RETRY(read(_file, freeSpace, content.size() - length)));
            if (count == 0) break;
            length += count;
            if (length == content.size()) content.resize(length * 2);
        }
        content.resize(length);
        return content;
    }

    void Write(std::string_view content) {
        while (!content.empty())
            content.remove_prefix(Checked(TEMP_FAILURE_RETRY(write(_file, content.data(), content.size()))));
    }

    void Flush() { Checked(fsync(_file)); }

private:
    size_t Checked(ssize_t result) {
        if (result < 0) ThrowError(_operation, _path, errno);
        return size_t(result);
    }

    const std::string& _path;
    std::string_view _operation;
    int _file;
};

std::string ParentFolder(const std::string& path) {
    const size_t slash = path.rfind('/');
    if (slash == path.npos) return ".";
    return slash == 0 ? "/" : path.substr(0, slash);
}

// Makes renames in a folder survive a power cut, on file systems that support it.
void FlushFolder(const std::string& folder) {
    const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

// Returns the sorted paths of all files in a folder, relative to the folder. With a
// recursive_directory_iterator instead of a directory_iterator, this includes the files in subfolders.
template <class DirectoryIterator>
std::vector<std::string> ListSortedFiles(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code ignored;
    // A missing folder has no files. This also holds for a folder whose parent is a file. Listing that folder
    // would throw an error.
    if (fs::status(folder, ignored).type() == fs::file_type::not_found) return names;
    std::error_code error;
    for (DirectoryIterator entry(folder, error); !error && entry != DirectoryIterator();
         entry.increment(error))
        if (entry->is_regular_file(ignored)) names.push_back(entry->path().lexically_relative(folder));
    ThrowUnlessMissing("list", folder, error);  // another process may have deleted it since the check
    std::sort(names.begin(), names.end());
    return names;
}

void RenameIfFolder(const std::string& path, const std::string& newPath) {
    std::error_code ignored;
    if (fs::is_directory(path, ignored)) rename(path.c_str(), newPath.c_str());
}

}  // namespace

std::string ReadFile(const std::string& path) {
    return File(path, O_RDONLY, "read").Read();
}

bool FileExists(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

int64_t FileTime(const std::string& path) {
    std::error_code error;
    const fs::file_time_type time = fs::last_write_time(path, error);
    return error ? 0 : time.time_since_epoch().count();
}

void ReplaceFile(const std::string& path, std::string_view content, unsigned permissions) {
    // Threads and processes may replace the same file at the same time, so each needs its own temporary file.
    static std::atomic<int> counter = 0;
    const std::string temporary = Format("{0}.{1}-{2}.new", path, getpid(), ++counter);
    MakeFolder(ParentFolder(path));
    try {
        File file(temporary, O_WRONLY | O_CREAT | O_TRUNC, "write", permissions);
        file.Write(content);
        file.Flush();
        // If there is a folder at this path, keep it under another name, because a file can't replace it.
        RenameIfFolder(path, temporary + ".folder");
        if (rename(temporary.c_str(), path.c_str()) != 0) ThrowError("replace", path, errno);
    } catch (...) {
        unlink(temporary.c_str());
        throw;
    }
    FlushFolder(ParentFolder(path));
}

void AppendToFile(const std::string& path, std::string_view text) {
    File(path, O_WRONLY | O_CREAT | O_APPEND, "write").Write(text);
}

void DeleteFile(const std::string& path) {
    if (unlink(path.c_str()) != 0 && errno != ENOENT) ThrowError("delete", path, errno);
}

void DeleteFolder(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    ThrowUnlessMissing("delete", path, error);
}

void MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    if (error) ThrowError("make the folder", path, error.value());
}

std::vector<std::string> ListFiles(const std::string& folder) {
    return ListSortedFiles<fs::directory_iterator>(folder);
}

std::vector<std::string> ListFilesBelow(const std::string& folder) {
    return ListSortedFiles<fs::recursive_directory_iterator>(folder);
}

std::string FolderNearProgram(const std::string& name) {
    std::error_code ignored;
    fs::path parent = fs::read_symlink("/proc/self/exe", ignored);
    while (parent.has_relative_path()) {
        parent = parent.parent_path();
        if (fs::is_directory(parent / name, ignored)) return (parent / name).lexically_normal();
    }
    return name;
}

std::string PathIn(std::string_view folder, std::string_view name) {
    constexpr std::string_view forbidden("/\\\0", 3);
    if (name.empty() || name == "." || name == ".." || name.find_first_of(forbidden) != name.npos)
        throw std::runtime_error(Format("'{0}' can't be the name of a file in {1}", name, folder));
    return std::string(folder).append("/").append(name);
}

std::string PathBelow(std::string_view folder, std::string_view relativePath) {
    std::string path(folder);
    for (const std::string& name : Split(relativePath, "/")) path = PathIn(path, name);
    return path;
}

}  // namespace Orvanta
